namespace Corvane;

[SharedSerializable]
public class SeasonPassProgress
{
    public SeasonPassData? data { get; internal set; }

    public Timestamp playerStartTime { get; internal set; }
}
