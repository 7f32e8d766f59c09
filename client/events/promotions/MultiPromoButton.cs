using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The button on the main screen that opens the offers. It shows them in turn. When an offer ends soon, a tooltip says so once.</summary>
public sealed class MultiPromoButton : ProfileWidget<Promotions>
{
    static readonly Lkey EndsSoon = "Only for a little while longer";

    /// <summary>How long the button shows each offer.</summary>
    static readonly Duration ChangeTime = Duration.Seconds(10);

    /// <summary>When the button looks for offers that end soon: first after a delay, then at an interval. The cooldown follows each tooltip.</summary>
    static readonly Duration FirstTipDelay = Duration.Seconds(3), TipInterval = Duration.Minutes(1), TipCooldown = Duration.Minutes(3);

    /// <summary>How long a tooltip is visible, in seconds.</summary>
    const float TipVisibleTime = 3;

    readonly PromoLocationType _locationType;
    readonly PromoButtonView _promoView = new();
    readonly NotifyMark _notify = new();
    readonly MessageTooltip _tip = new() { position = TooltipPosition.Left, useClamp = false, autoClose = false };
    PromoBehaviour[] _promos = [];

    /// <summary>The index of the shown offer. The next one follows after <see cref="ChangeTime"/>, and whenever the list of offers has changed.</summary>
    int _index;

    /// <summary>The time of the last tooltip, and the offer that it was about. Null before the first tooltip.</summary>
    Timestamp _lastTimeLabel;
    PromoBehaviour? _activeLabelPromo;

    public MultiPromoButton(PromoLocationType locationType)
    {
        _locationType = locationType;
        _promoView.Object.Add(new Button { Clicked = () => OnClickAnyPromo().Forget() });
        _promoView.Add(_notify.On(Anchor.TopRight, 6, 12));
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [_promoView, _tip];
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => Invalidate()));
        FollowWhileEnabled(() => Timer.SetInterval(ShowNext, ChangeTime).Stop);
        FollowWhileEnabled(() => Timer.SetTimeout(CheckTip, Timestamp.Now + FirstTipDelay).Stop);
        FollowWhileEnabled(() => Timer.SetInterval(CheckTip, TipInterval).Stop);
    }

    /// <summary>The offer that the button shows now, or null if it is hidden.</summary>
    public PromoBehaviour? Shown => _promoView.Object.Active ? _promoView.Promo : null;

    public SceneObject Target => _promoView.Object;

    /// <summary>Updates the list of offers. If none is on sale, the button shows those that will return soon. Without any, it is hidden.</summary>
    protected override void UpdateData()
    {
        PromoBehaviour[] promos = [.. PromoSystem.GetActivePromosForMainScreen(_locationType)];
        if (promos.Length == 0)
            promos = [.. PromoSystem.GetCooldownedPromos(_locationType)];
        bool hasChanged = !promos.SequenceEqual(_promos);
        _promos = promos;
        _promoView.Object.Active = promos.Length > 0;
        _notify.SetActive(NotifyMark.Type.Exclamation, PromoScreen.NeedShowNotify);
        if (hasChanged)
            ShowNext();
    }

    void ShowNext()
    {
        if (_promos.Length == 0)
            return;
        _index = (_index + 1) % _promos.Length;
        if (_promoView.Promo != _promos[_index])
            _promoView.SetData((_promos[_index], _promos.Length > 1));
    }

    /// <summary>Shows a tooltip if an offer ends soon and no tooltip has said so yet.</summary>
    void CheckTip()
    {
        if (!(_lastTimeLabel + TipCooldown).Passed)
            return;
        var promo = PromoSystem.GetActivePromosForMainScreen(_locationType).FirstOrDefault(promo => promo.NeedShowPromoTipInHUD);
        if (promo == null)
            return;
        _activeLabelPromo = promo;
        _lastTimeLabel = Timestamp.Now;
        promo.HidePromoTipInHud();
        ShowTip().Forget();
    }

    async Task ShowTip()
    {
        _tip.Show(_promoView.Rect, EndsSoon);
        await Wait.Seconds(TipVisibleTime);
        _tip.Alive()?.Close();
    }

    /// <summary>Opens the offers. Begins with the offer of the last tooltip if it is still running, otherwise with the one on the button.</summary>
    async Task OnClickAnyPromo()
    {
        var first = _activeLabelPromo is { IsActivePromo: true } ? _activeLabelPromo : _promoView.Promo;
        await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = first });
        Invalidate();
    }
}
