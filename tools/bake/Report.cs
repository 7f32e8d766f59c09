namespace Corvane.Bake;

/// <summary>A line of a content file, to which an error refers.</summary>
readonly record struct SourceLine(string File, int Line);

/// <summary>Prints errors in the content in such a way that the build and editors can show the file and line.</summary>
sealed class Report
{
    int _errors;

    public bool HasErrors => _errors > 0;

    /// <summary>Prints an error and makes the build fail.</summary>
    public void Error(SourceLine source, string message)
    {
        Interlocked.Increment(ref _errors);
        // The build recognises errors in this format, which compilers use, too.
        Console.WriteLine($"{source.File}({source.Line}): error CONTENT: {message}");
    }

    /// <summary>Reports art that is known to be missing. Doesn't make the build fail.</summary>
    public void Missing(SourceLine source, string message) =>
        Console.WriteLine($"  Missing: {message} ({Path.GetFileName(source.File)}, line {source.Line})");
}
