namespace Corvane.Bake.Sounds;

/// <summary>A short sound.</summary>
/// <param name="Name">The name of the sound's file.</param>
/// <param name="Loudness">The loudness of the loudest moment, in LUFS. Clicks have about -25, work -23 and fanfares -16, while the music plays at -24.</param>
/// <param name="Echo">The loudness of the echo.</param>
/// <param name="Play">Adds the sound to a track.</param>
/// <param name="Takes">The number of slightly different recordings. Frequent sounds need several.</param>
/// <param name="Loop">The time after which the sound seamlessly repeats, in seconds. 0 for a sound that plays once.</param>
sealed record Effect(string Name, double Loudness, double Echo, Action<Track> Play, int Takes = 1, double Loop = 0)
{
    const double Longest = 8;

    public Recording Record(int take)
    {
        var track = new Track(Loop > 0 ? Loop : Longest, Loop > 0, take);
        Play(track);
        if (Echo > 0)
            track.AddEcho(Echo, .6);
        return track.Finish(Loudness);
    }
}
