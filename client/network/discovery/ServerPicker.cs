namespace Corvane.Network;

/// <summary>Lets a developer choose server and player at each start.</summary>
/// <param name="Pick">Gets all servers, and returns once one is chosen.</param>
public sealed record ServerPicker(Func<AppVersion, List<ServerVersionInfo>, Task<AppVersion.ServerConfiguration>> Pick) : IFeaturePart;
