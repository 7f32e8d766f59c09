namespace Corvane.Events;

// Tells the player that the promotion ends soon: once with a tip on the main screen, and with a mark at the promotion's dot below the pages of offers.
public partial class PromoBehaviour
{
    /// <summary>How long before its end a promotion shows a tip that it ends soon.</summary>
    public static readonly Duration PROMO_TIP_TIME = Duration.Hours(1);

    bool _isEndAnnouncedInHud;
    DotMark _dotMark;

    /// <summary>When the promotion's dot gets a mark.</summary>
    enum DotMark
    {
        /// <summary>As soon as the promotion ends soon.</summary>
        AtEnd = 0,

        /// <summary>Now, because an action of the player has triggered the running promotion again.</summary>
        Triggered = 1,

        /// <summary>Not any more, because the player has viewed the page while the dot had a mark.</summary>
        Seen = 2,
    }

    /// <summary>Whether the main screen should show the tip that the promotion ends soon. The tip appears only once.</summary>
    public virtual bool NeedShowPromoTipInHUD => !_isEndAnnouncedInHud && EndsSoon;

    /// <summary>Whether the promotion's dot gets a mark, because the promotion ends soon or was triggered again. Viewing its page removes the mark.</summary>
    public virtual bool NeedShowPromoTipInPromoScreen => HasProgressData && (_dotMark == DotMark.Triggered || _dotMark == DotMark.AtEnd && EndsSoon);

    bool EndsSoon => HasProgressData && TimeRange is { } time && time.timeLeft < PROMO_TIP_TIME;

    /// <summary>Prevents the main screen from showing any further tip that the promotion ends soon.</summary>
    public void HidePromoTipInHud() => _isEndAnnouncedInHud = true;

    /// <summary>Allows the promotion's dot to get another mark when the promotion ends soon.</summary>
    protected void TipInWindowAgain()
    {
        if (_dotMark == DotMark.Seen)
            _dotMark = DotMark.AtEnd;
    }

    void MarkTriggered() => _dotMark = DotMark.Triggered;

    /// <summary>Removes the mark from the promotion's dot, because the player views the page.</summary>
    void HideMark()
    {
        // A page that is viewed before it has a mark can still get one later.
        if (NeedShowPromoTipInPromoScreen)
            _dotMark = DotMark.Seen;
    }
}
