namespace Corvane.Events;

// Tells the player that the promotion ends soon: with a tip on the main screen, and with an exclamation mark at the dot of its page on the screen of offers.
public partial class PromoBehaviour
{
    /// <summary>How long before its end a promotion counts as ending soon.</summary>
    public static readonly Duration PROMO_TIP_TIME = Duration.Hours(1);

    /// <summary>Whether the player has already seen these tips about the promotion's end.</summary>
    bool _isHudTipSeen, _isDotTipSeen;

    /// <summary>Whether the player has triggered the running promotion again, and hasn't viewed its page since then. This also marks the dot.</summary>
    bool _isTriggeredAgain;

    public virtual bool NeedShowPromoTipInHUD => !_isHudTipSeen && EndsSoon;

    /// <summary>Whether the dot should have its exclamation mark now.</summary>
    public virtual bool NeedShowPromoTipInPromoScreen => !_isDotTipSeen && EndsSoon || _isTriggeredAgain && HasProgressData;

    bool EndsSoon => HasProgressData && TimeRange is { } time && time.timeLeft < PROMO_TIP_TIME;

    /// <summary>Called when the main screen shows its tip, so that it does so only once.</summary>
    public void HidePromoTipInHud() => _isHudTipSeen = true;

    /// <summary>Allows another exclamation mark at the dot, although the player has already seen one for this promotion.</summary>
    protected void AllowDotTipAgain() => _isDotTipSeen = false;

    void MarkTriggered() => _isTriggeredAgain = true;

    /// <summary>Removes the exclamation mark, because the player views the page.</summary>
    void HideDotTip()
    {
        // A page that is viewed before its dot is marked can still get the mark later.
        if (!NeedShowPromoTipInPromoScreen)
            return;
        _isDotTipSeen = true;
        _isTriggeredAgain = false;
    }
}
