namespace Corvane;

/// <summary>A module that notes when things began, and works out from that what is done or has grown by now.</summary>
public interface IKeepsBeginnings
{
    /// <summary>The clock was ahead and has been set right. What began meanwhile can't be told from what begins now, and counts as done.</summary>
    /// <param name="correct">Moves such a beginning so far back that whatever it belongs to is over. All others stay.</param>
    void CorrectBeginnings(Func<Timestamp, Timestamp> correct);
}
