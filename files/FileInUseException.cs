namespace Files;

/// <summary>Thrown if a file stays locked by another program for too long, or if Windows denies access to it. The file itself may be undamaged.</summary>
public sealed class FileInUseException(Exception cause) : UnauthorizedAccessException(cause.Message, cause);
