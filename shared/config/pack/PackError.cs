namespace Corvane;

/// <summary>A mistake in the content files.</summary>
public sealed record PackError(string File, int Line, string Message)
{
    /// <summary>In the form that editors and build logs make a link of.</summary>
    public override string ToString() => $"{File}({Line}): {Message}";
}

/// <summary>Content that can't be loaded, with everything that is wrong with it.</summary>
public sealed class PackException(IReadOnlyList<PackError> errors) : Exception(string.Join('\n', errors))
{
    public IReadOnlyList<PackError> Errors { get; } = errors;
}

/// <summary>Stops the reading of one value; its reader notes the mistake and goes on with the next one.</summary>
sealed class PackValueException(PackNode node, string message) : Exception(message)
{
    public PackError Error { get; } = new(node.File, node.Line, message);
}
