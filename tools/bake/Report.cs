namespace Corvane.Bake;

/// <summary>A place in a source file.</summary>
readonly record struct SourceLine(string File, int Line);

/// <summary>Tells what is wrong with the content, so that the build and editors find the place.</summary>
sealed class Report
{
    int _errors;

    public bool HasErrors => _errors > 0;

    /// <summary>Fails the build.</summary>
    public void Error(SourceLine source, string message)
    {
        Interlocked.Increment(ref _errors);
        // The form in which compilers report; the build recognises it.
        Console.WriteLine($"{source.File}({source.Line}): error CONTENT: {message}");
    }

    /// <summary>For what is known to be missing. It stays a message, because a warning would fail the build.</summary>
    public void Missing(SourceLine source, string message) =>
        Console.WriteLine($"  STILL MISSING: {message} ({Path.GetFileName(source.File)}, line {source.Line})");
}
