/*
 * Reports why an asset couldn't be supplied, putting its name before the reason.
 */
namespace Engine;

public sealed class AssetException(string name, string reason, Exception? inner = null) : Exception($"{name}: {reason}", inner);
