namespace Corvane.Bake.Sounds;

/// <summary>A short sound.</summary>
/// <param name="Loudness">Of its loudest moment, in LUFS. Clicks have about -25, work -21, fanfares -16; music plays at -24.</param>
/// <param name="Room">How much echo it has.</param>
/// <param name="Takes">So many recordings, each a little different, for what is heard often.</param>
/// <param name="Loop">Seconds after which it begins again, with no seam to be heard. 0 plays it once.</param>
sealed record Effect(string Name, double Loudness, double Room, Action<Track> Play, int Takes = 1, double Loop = 0)
{
    const double Longest = 8;

    public Recording Record(int take)
    {
        var track = new Track(Loop > 0 ? Loop : Longest, Loop > 0, take);
        Play(track);
        if (Room > 0)
            track.AddRoom(Room, .6);
        return track.Finish(Loudness);
    }
}
