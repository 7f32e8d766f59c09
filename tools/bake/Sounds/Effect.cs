namespace Corvane.Bake.Sounds;

/// <summary>A short sound.</summary>
/// <param name="Peak">How loud it is at most, from 0 to 1.</param>
/// <param name="Room">How much echo it has.</param>
/// <param name="Loops">It goes round and round, with no seam to be heard.</param>
sealed record Effect(string Name, double Seconds, double Peak, double Room, Action<Track> Play, bool Loops = false);
