using System.Globalization;

namespace Corvane.Bake.Sounds;

/// <summary>A tune as it stands in a text file: one bar of four beats a line, its chord first, then the melody.</summary>
/// <remarks>
/// A note is a step of the scale and its length in eighths: <c>3.2</c>. A dash is a rest. Above them stand <c>tempo</c>, in beats a minute,
/// and <c>scale</c> with the note on which it begins; <c>play</c> names the instruments from there on.
/// </remarks>
sealed record Tune(int Tempo, int Scale, IReadOnlyList<Bar> Bars)
{
    /// <summary>Reports mistakes and leaves those bars out.</summary>
    public static Tune Read(string path, Report report)
    {
        int tempo = 100, scale = 0;
        string[] players = [];
        var bars = new List<Bar>();
        foreach (var (source, words) in TextTable.Read(path))
            switch (words[0])
            {
                case "tempo":
                    tempo = int.Parse(words[1], CultureInfo.InvariantCulture);
                    break;
                case "scale":
                    scale = Chord.Note(words[1]) ?? 0;
                    break;
                case "play":
                    players = words[1..];
                    if (players.FirstOrDefault(player => !Band.Players.Contains(player)) is { } unknown)
                        report.Error(source, $"Nobody plays '{unknown}'.");
                    break;
                default:
                    if (Chord.Parse(words[0]) is not { } chord)
                        report.Error(source, $"There is no chord '{words[0]}'.");
                    else if (Notes(words[1..]) is not { } notes)
                        report.Error(source, "The notes of a bar are a step and a length each, and eight eighths long together.");
                    else
                        bars.Add(new(chord, notes, players));
                    break;
            }
        return new(tempo, scale, bars);
    }

    static IReadOnlyList<Note>? Notes(string[] words)
    {
        var notes = new List<Note>();
        foreach (string word in words)
        {
            string[] parts = word.Split('.');
            if (parts.Length != 2 || !int.TryParse(parts[1], out int length))
                return null;
            if (!int.TryParse(parts[0], out int step) && parts[0] != "-")
                return null;
            notes.Add(new(parts[0] == "-" ? null : step, length));
        }
        return notes.Sum(note => note.Eighths) == 8 ? notes : null;
    }
}

sealed record Bar(Chord Chord, IReadOnlyList<Note> Melody, string[] Players);

/// <param name="Step">From 1, the first of the scale. Null is a rest.</param>
readonly record struct Note(int? Step, int Eighths);
