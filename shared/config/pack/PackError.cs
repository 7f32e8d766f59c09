namespace Corvane;

/// <summary>A mistake in the content files.</summary>
public sealed record PackError(string File, int Line, string Message)
{
    /// <summary>Returns the error in a format that editors and build logs turn into a link to the line.</summary>
    public override string ToString() => $"{File}({Line}): {Message}";
}

/// <summary>Thrown if content can't be loaded. Contains the mistakes that were found in the content files.</summary>
public sealed class PackException(IReadOnlyList<PackError> errors) : Exception(string.Join('\n', errors))
{
    public IReadOnlyList<PackError> Errors { get; } = errors;
}

/// <summary>Thrown if a value of a content file can't be read. The caller collects the error and continues with the next value.</summary>
sealed class PackValueException(PackNode node, string message) : Exception(message)
{
    public PackError Error { get; } = new(node.File, node.Line, message);
}
