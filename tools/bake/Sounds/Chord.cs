namespace Corvane.Bake.Sounds;

/// <summary>A chord by its usual name: <c>G</c>, <c>Em7</c>, <c>Dsus4</c>.</summary>
/// <param name="Bass">The lowest key.</param>
/// <param name="Fifth">The bass's other key, below or above it.</param>
/// <param name="Keys">Four keys above it, from the G below middle C on.</param>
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

    /// <summary>How many half tones a note lies above C. Null when it is none.</summary>
    public static int? Note(string name)
    {
        int letter = name.Length > 0 && name[0] != ' ' ? Letters.IndexOf(name[0]) : -1;
        return letter < 0 ? null : name.Length > 1 && name[1] == '#' ? letter + 1 : name.Length > 1 && name[1] == 'b' ? letter + 11 : letter;
    }

    /// <summary>Null when there is no such chord.</summary>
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

    /// <summary>The chord's next key at least a third below a melody.</summary>
    public int Below(int key) => Enumerable.Range(3, 12).Select(down => key - down).First(lower => Keys.Any(own => (own - lower) % 12 == 0));
}
