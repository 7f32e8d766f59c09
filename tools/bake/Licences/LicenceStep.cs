/*
 * Groups the entries of `works.txt` by licence and puts the text of each licence after its works,
 * then appends the notices of fonts and libraries. Everything is collected in memory, so a source
 * that can't be read stops the step before it writes `licences.txt`.
 */
namespace Corvane.Bake.Licences;

/// <summary>Writes the licence notice that ships with the game. It lists the authors and terms of all third-party work.</summary>
sealed class LicenceStep : IBakeStep
{
    const string Line = "\n--------------------------------------------------------------------------------\n\n";

    public string Name => "licences";
    public IReadOnlyList<string> Code => ["tools/bake/Licences"];
    public IReadOnlyList<string> Inputs => ["content/licences", "tools/bake/package-lock.json"];

    public void Run(StepOutput output)
    {
        string folder = output.Source("content/licences");
        // The line "A | B | C" puts B and C under the text of `A.txt`. A line with fewer than
        // three fields, even a blank one, throws in the loop below.
        var works = File.ReadLines(Path.Combine(folder, "works.txt"))
            .Where(line => !line.StartsWith('#'))
            .Select(line => line.Split(" | "))
            .ToLookup(parts => parts[0]);
        // `WriteLine` would otherwise end lines differently on Windows.
        var notice = new StringWriter { NewLine = "\n" };
        notice.WriteLine("Corvane contains the work of others. We thank them.");
        foreach (var licence in works)
        {
            notice.Write(Line);
            foreach (string[] work in licence)
                notice.WriteLine($"{work[1]}\n    {work[2]}");
            notice.WriteLine($"\n{File.ReadAllText(Path.Combine(folder, licence.Key + ".txt"))}");
        }

        // Fonts, .NET and the drawing libraries come with their own notices.
        var fonts = Directory.EnumerateFiles(output.Package("@expo-google-fonts"), "LICENSE_FONT", SearchOption.AllDirectories);
        var libraries = Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "notices"));
        // Sorting makes the order independent of the file system and the culture.
        foreach (string path in fonts.Concat(libraries).Order(StringComparer.Ordinal))
            notice.Write(Line + File.ReadAllText(path));
        output.Write("licences.txt", stream =>
        {
            // Disposing the writer flushes it, but leaves the stream open for `output.Write`,
            // which supplied it.
            using var writer = new StreamWriter(stream, leaveOpen: true);
            writer.Write(notice);
        });
    }
}
