namespace Corvane.Bake;

/// <summary>A text file with one record a line, its words parted by spaces. Empty lines and those that begin with <c># </c> say nothing.</summary>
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
