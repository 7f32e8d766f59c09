namespace Corvane.Network;

/// <summary>Lets a developer choose the server and the player when the game starts.</summary>
public sealed record ServerPicker(Func<AppVersion, List<ServerVersionInfo>, Task<AppVersion.ServerConfiguration>> Pick) : IFeaturePart;
