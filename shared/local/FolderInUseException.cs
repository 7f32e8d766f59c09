namespace Corvane;

/// <summary>Thrown when another running game uses the same files.</summary>
public sealed class FolderInUseException(string folder, Exception cause) : IOException($"Another game is running with the same files, in {folder}", cause);
