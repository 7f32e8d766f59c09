namespace Corvane.Bake.Sounds;

/// <summary>A chord with its usual name, such as <c>G</c>, <c>Em7</c> or <c>Dsus4</c>. Its notes are piano keys, where 60 is middle C.</summary>
/// <param name="Bass">The root of the chord, as a bass note.</param>
/// <param name="Fifth">The alternative bass note, a fourth below the first one.</param>
/// <param name="Keys">The four lowest notes of the chord that aren't below the G under middle C.</param>
sealed record Chord(int Bass, int Fifth, int[] Keys)
{
    const string Letters = "C D EF G A B";
    const int LowestBass = 28, LowestRoot = 33, LowestKey = 55;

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
    public static int? Note(string name)
    {
        int letter = name.Length > 0 && name[0] != ' ' ? Letters.IndexOf(name[0]) : -1;
        return letter < 0 ? null : name.Length > 1 && name[1] == '#' ? letter + 1 : name.Length > 1 && name[1] == 'b' ? letter + 11 : letter;
    }

    /// <summary>Returns the chord with this name, or null if there is none.</summary>
    public static Chord? Parse(string name)
    {
        if (Note(name) is not { } root)
            return null;
        string kind = name[(name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1)..];
        if (!Kinds.TryGetValue(kind, out int[]? steps))
            return null;
        int bass = LowestRoot + (root - LowestRoot + 36) % 12;
        var keys = Enumerable.Range(LowestKey, 24).Where(key => steps.Contains((key - root + 24) % 12)).Take(4);
        return new(bass, bass - 5 >= LowestBass ? bass - 5 : bass + 7, [.. keys]);
    }

    /// <summary>Returns the nearest note of the chord that is at least a third below a note of the melody.</summary>
    public int Below(int key) => Enumerable.Range(3, 12).Select(down => key - down).First(lower => Keys.Any(own => (own - lower) % 12 == 0));
}
