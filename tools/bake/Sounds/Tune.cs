using System.Globalization;

namespace Corvane.Bake.Sounds;

/// <summary>A tune, as described by a text file.</summary>
/// <remarks>
/// <para>The file begins with the settings: <c>tempo</c> in beats per minute, <c>scale</c> with the name of the keynote, <c>beats</c> per bar,
/// and <c>swing</c>, the percentage of a beat that its first half takes.</para>
/// <para><c>part A</c> begins a part. Each of the following lines is a bar: its chord, or two chords with a dash in between, then the melody.</para>
/// <para>A note consists of a step of the scale and a length in eighths, such as <c>3.2</c>. A rest has a dash instead of the step.
/// <c>6b.2</c> is a semitone lower, <c>4#.2</c> a semitone higher.</para>
/// <para><c>play A kalimba guitar</c> plays the part with these instruments. Those that play the melody can do so in other ways:
/// <c>kalimba:high</c> is an octave higher, <c>clarinet:below</c> plays a second voice, and <c>vibraphone:answer</c> plays only during long notes.</para>
/// </remarks>
sealed class Tune
{
    readonly Dictionary<string, List<Bar>> _parts = [];

    public int Tempo { get; private set; } = 100;

    /// <summary>The MIDI note number of the keynote. Middle C is 60.</summary>
    public int Scale { get; private set; } = 60;

    public int Beats { get; private set; } = 4;
    public double Swing { get; private set; } = .5;

    /// <summary>All bars in the order in which they are played, each with its instruments.</summary>
    public List<(Bar Bar, string[] Players)> Bars { get; } = [];

    /// <summary>Reads a tune. Reports mistakes and skips the lines that contain them.</summary>
    public static Tune Read(string path, Report report)
    {
        var tune = new Tune();
        List<Bar> part = [];
        foreach (var (source, words) in TextTable.Read(path))
            try
            {
                if (words[0] == "part")
                    tune._parts.Add(words[1], part = []);
                else if (!tune.ReadSetting(words))
                    part.Add(tune.ReadBar(words));
            }
            catch (Exception exception) when (exception is FormatException or ArgumentException or IndexOutOfRangeException)
            {
                report.Error(source, exception.Message);
            }
        return tune;
    }

    bool ReadSetting(string[] words)
    {
        switch (words[0])
        {
            case "tempo":
                Tempo = Number(words[1]);
                return true;
            case "scale":
                Scale = 60 + (Chord.Note(words[1]) ?? throw new FormatException($"There is no note '{words[1]}'."));
                return true;
            case "beats":
                Beats = Number(words[1]);
                return true;
            case "swing":
                Swing = Number(words[1]) / 100.0;
                return true;
            case "play":
                if (words[2..].FirstOrDefault(player => !Band.HasInstrument(player)) is { } unknown)
                    throw new FormatException($"There is no instrument '{unknown}'.");
                if (!_parts.TryGetValue(words[1], out var bars))
                    throw new FormatException($"There is no part '{words[1]}'.");
                Bars.AddRange(bars.Select(bar => (bar, words[2..])));
                return true;
            default:
                return false;
        }
    }

    Bar ReadBar(string[] words)
    {
        Chord[] chords = [.. words[0].Split('-').Select(name => Chord.Parse(name) ?? throw new FormatException($"There is no chord '{name}'."))];
        Note[] melody = [.. words.Skip(1).Select(ReadNote)];
        if (melody.Sum(note => note.Eighths) != Beats * 2)
            throw new FormatException($"The notes of this bar are {melody.Sum(note => note.Eighths)} eighths long, instead of {Beats * 2}.");
        return new(chords, melody);
    }

    Note ReadNote(string word)
    {
        if (word.Split('.') is not [var step, var length])
            throw new FormatException($"'{word}' isn't a note. A note has a step and a length, such as 3.2.");
        return new(step == "-" ? null : Key(step), Number(length));
    }

    int Key(string step)
    {
        ReadOnlySpan<int> major = [0, 2, 4, 5, 7, 9, 11];
        int shift = step[^1] == '#' ? 1 : step[^1] == 'b' ? -1 : 0;
        // Steps below the keynote are 0 or negative, so the octave must be rounded down.
        int degree = Number(step.TrimEnd('#', 'b')) - 1, octave = (int)Math.Floor(degree / 7.0);
        return Scale + octave * 12 + major[degree - octave * 7] + shift;
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>A bar of a tune.</summary>
/// <param name="Chords">The chord of the bar, or one for each half.</param>
sealed record Bar(Chord[] Chords, Note[] Melody);

/// <summary>A note or a rest.</summary>
/// <param name="Key">The piano key, where 60 is middle C, or null for a rest.</param>
/// <param name="Eighths">The length, in eighths.</param>
readonly record struct Note(int? Key, int Eighths);
