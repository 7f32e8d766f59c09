namespace Corvane.Events;

// Limits how often older offers open automatically: there is a pause after each offer, and a maximum number until the game is started again.
public sealed partial class PromoForceShowController
{
    int _shownCount;
    Timestamp _lastShowTime;

    /// <summary>The end of the pause after the last offer. In the past if no offer has opened yet.</summary>
    Timestamp PauseEnd => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;
    bool HasReachedLimit => _shownCount >= GlobalConfigs.Instance.ForceShowLimit;

    /// <summary>Returns a text for the developer panels. What it calls the timeout is the time since the last offer.</summary>
    public string Describe() =>
        $"Force Show Promo Timeout: {_lastShowTime.TimePassed}\nForce Promo Showed: {_shownCount}/{GlobalConfigs.Instance.ForceShowLimit}\n"
        + $"Need to force show: {_needToShow}";

    void CountShow()
    {
        _shownCount++;
        _lastShowTime = Timestamp.Now;
    }
}
