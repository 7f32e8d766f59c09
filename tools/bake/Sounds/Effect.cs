namespace Corvane.Bake.Sounds;

/// <summary>A short sound.</summary>
/// <param name="Peak">How loud it is at most, from 0 to 1.</param>
/// <param name="Room">How much echo it has.</param>
sealed record Effect(string Name, double Seconds, double Peak, double Room, Action<Track> Play);
