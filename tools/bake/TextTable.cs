namespace Corvane.Bake;

/// <summary>Reads text files that contain one entry per line, with words separated by spaces. Skips empty lines and lines that begin with <c># </c>.</summary>
static class TextTable
{
    public static IEnumerable<(SourceLine Source, string[] Words)> Read(string path)
    {
        int number = 0;
        foreach (string line in File.ReadLines(path))
        {
            number++;
            if (line.StartsWith("# ") || string.IsNullOrWhiteSpace(line))
                continue;
            yield return (new(path, number), line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }
    }
}
