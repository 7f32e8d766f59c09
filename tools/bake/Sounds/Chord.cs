namespace Corvane.Bake.Sounds;

/// <summary>A chord with its usual name, such as <c>G</c>, <c>Em7</c> or <c>Dsus4</c>. Its notes are piano keys, where 60 is middle C.</summary>
/// <param name="Bass">The root of the chord, as a bass note.</param>
/// <param name="Fifth">The alternative bass note, a fourth below the first one.</param>
/// <param name="Keys">The four lowest notes of the chord that aren't below the G under middle C.</param>
sealed record Chord(int Bass, int Fifth, int[] Keys)
{
    /// <summary>The notes of an octave. The index of each note is its distance from C in semitones. The spaces are the black keys of a piano.</summary>
    const string Letters = "C D EF G A B";

    /// <summary>The lowest root of a chord: the A whose alternative bass note is the lowest string of a bass.</summary>
    const int LowestRoot = 33;

    /// <summary>The distance from a chord's root down to its alternative bass note, in semitones.</summary>
    const int Fourth = 5;

    /// <summary>The lowest key that <see cref="Keys"/> can contain: the G under middle C.</summary>
    const int LowestKey = 55;

    /// <summary>The notes of each kind of chord, in semitones above the root. A kind is what follows the root in the name of a chord.</summary>
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["add9"] = [0, 2, 4, 7],
        ["sus4"] = [0, 5, 7],
    };

    /// <summary>Returns how many semitones a note is above C, or null if there is no such note.</summary>
    /// <remarks>Flats are an octave higher than other notes, so that the result for C flat isn't negative.</remarks>
    public static int? Note(string name) => ReadNote(name).Note;

    /// <summary>Returns the <see cref="Note(string)"/> at the beginning of a chord's name, and the rest of the name.</summary>
    static (int? Note, string Kind) ReadNote(string name)
    {
        int letter = name.Length > 0 && name[0] != ' ' ? Letters.IndexOf(name[0]) : -1;
        if (letter < 0)
            return (null, name);
        string rest = name[1..];
        if (rest.StartsWith('#'))
            return (letter + 1, rest[1..]);
        if (rest.StartsWith('b'))
            return (letter + 11, rest[1..]);
        return (letter, rest);
    }

    /// <summary>Returns the chord with this name, or null if there is none.</summary>
    public static Chord? Parse(string name)
    {
        if (ReadNote(name) is not ({ } root, var kind) || !Kinds.TryGetValue(kind, out int[]? steps))
            return null;
        int bass = LowestRoot + Interval(LowestRoot, root);
        var keys = Enumerable.Range(LowestKey, 24).Where(key => steps.Contains(Interval(root, key))).Take(4);
        return new(bass, bass - Fourth, [.. keys]);
    }

    /// <summary>Returns the nearest note of the chord that is at least a third below a note of the melody.</summary>
    /// <remarks>There always is one, because the twelve keys that are searched contain every note of an octave.</remarks>
    public int Below(int key) => Enumerable.Range(3, 12).Select(down => key - down).First(lower => Keys.Any(own => Interval(lower, own) == 0));

    /// <summary>Returns how many semitones a note is above a key, from 0 to 11. The octave of the note doesn't matter.</summary>
    static int Interval(int key, int note) => ((note - key) % 12 + 12) % 12;
}
