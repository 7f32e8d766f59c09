namespace Corvane.Tests;

/// <summary>A test that can't run on Windows. It is reported as skipped there.</summary>
sealed class UnixFactAttribute : FactAttribute
{
    /// <param name="reason">What Windows does differently.</param>
    public UnixFactAttribute(string reason) => Skip = OperatingSystem.IsWindows() ? reason : null;
}

/// <inheritdoc cref="UnixFactAttribute"/>
sealed class UnixTheoryAttribute : TheoryAttribute
{
    public UnixTheoryAttribute(string reason) => Skip = OperatingSystem.IsWindows() ? reason : null;
}
