using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Tells the player once about each offer that it ends soon, in a tooltip beside the button that opens the offers.</summary>
sealed class OfferEndTip(PromoLocationType location, UIComponent button, LString text) : Component
{
    /// <summary>When the offers are checked: first after a delay, then at an interval. After a tooltip, there is a longer pause.</summary>
    static readonly Duration FirstDelay = Duration.Seconds(3), Interval = Duration.Minutes(1), Pause = Duration.Minutes(3);

    readonly MessageTooltip _tip = new() { position = TooltipPosition.Left, useClamp = false, autoClose = false };

    /// <summary>The time of the last tooltip.</summary>
    Timestamp _lastTimeLabel;

    /// <summary>The offer of the last tooltip. Null before the first one.</summary>
    public PromoBehaviour? activeLabelPromo { get; private set; }

    protected override void OnCreate() => Object.AddChild(_tip);

    protected override void OnEnable()
    {
        OwnWhileEnabled(Timer.SetTimeout(CheckTip, Timestamp.Now + FirstDelay).Stop);
        OwnWhileEnabled(Timer.SetInterval(CheckTip, Interval).Stop);
    }

    void CheckTip()
    {
        if (!(_lastTimeLabel + Pause).Passed)
            return;
        var ending = PromoSystem.GetActivePromosForMainScreen(location).FirstOrDefault(promo => promo.NeedShowPromoTipInHUD);
        if (ending != null)
            ShowTip(ending).Forget();
    }

    async Task ShowTip(PromoBehaviour offer)
    {
        activeLabelPromo = offer;
        _lastTimeLabel = Timestamp.Now;
        offer.HidePromoTipInHud();
        _tip.Show(button.Rect, text);
        await Wait.Seconds(3);
        _tip.Alive()?.Close();
    }
}
