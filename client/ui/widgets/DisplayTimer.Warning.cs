namespace Corvane.Gui;

// Warns the player that little time is left, independently of the countdown. OnEnable also calls UpdateWarning, whenever the object becomes visible.
public sealed partial class DisplayTimer
{
    /// <summary>Whether the next <see cref="UpdateWarning"/> starts the warning. It is then reset, so that hiding the object ends the warning.</summary>
    bool _playExpiringAnimation;

    /// <summary>The animator that shows the warning. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>Starts or ends the warning, now or as soon as the object is visible. Hiding the object ends it, too.</summary>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            UpdateWarning();
    }

    void UpdateWarning()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }
}
