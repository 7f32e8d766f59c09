namespace Corvane.Events;

// Tells the player that the promotion ends soon: once with a tip on the main screen, and with a mark at the promotion's dot below the pages of offers.
public partial class PromoBehaviour
{
    /// <summary>How long before its end a promotion shows a tip that it ends soon.</summary>
    public static readonly Duration PROMO_TIP_TIME = Duration.Hours(1);

    /// <summary>Whether the main screen has already shown its tip.</summary>
    bool _isEndAnnouncedInHud;

    /// <summary>Whether the player has viewed the promotion's page while its dot had a mark. The dot then gets no mark when the promotion ends soon.</summary>
    bool _isMarkSeen;

    /// <summary>Whether an action of the player has triggered the promotion again since the player last viewed its page. That also marks the dot.</summary>
    bool _isTriggeredAgain;

    /// <summary>Whether the main screen should show the tip that the promotion ends soon. The tip appears only once.</summary>
    public virtual bool NeedShowPromoTipInHUD => !_isEndAnnouncedInHud && EndsSoon;

    /// <summary>Whether the promotion's dot gets a mark, because the promotion ends soon or was triggered again. Viewing its page removes the mark.</summary>
    public virtual bool NeedShowPromoTipInPromoScreen => HasProgressData && (_isTriggeredAgain || !_isMarkSeen && EndsSoon);

    bool EndsSoon => HasProgressData && TimeRange is { } time && time.timeLeft < PROMO_TIP_TIME;

    /// <summary>Prevents the main screen from showing any further tip that the promotion ends soon.</summary>
    public void HidePromoTipInHud() => _isEndAnnouncedInHud = true;

    /// <summary>Allows the promotion's dot to get another mark when the promotion ends soon.</summary>
    protected void TipInWindowAgain() => _isMarkSeen = false;

    /// <summary>Removes the mark from the promotion's dot, because the player views the page.</summary>
    void HideMark()
    {
        // A page that is viewed before it has a mark can still get one later.
        if (!NeedShowPromoTipInPromoScreen)
            return;
        _isMarkSeen = true;
        _isTriggeredAgain = false;
    }
}
