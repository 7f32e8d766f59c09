using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The button on the main screen that opens the offers. It shows them in turn. When an offer ends soon, a tooltip says so once.</summary>
public sealed class MultiPromoButton : ProfileWidget<Promotions>
{
    static readonly Lkey EndsSoon = "Only for a little while longer";

    /// <summary>How long the button shows each offer.</summary>
    static readonly Duration ChangeTime = Duration.Seconds(10);

    /// <summary>When the button looks for offers that end soon: first after this delay, then at this interval.</summary>
    static readonly Duration FirstTipDelay = Duration.Seconds(3), TipInterval = Duration.Minutes(1);

    /// <summary>The minimum time between two tooltips about offers that end soon.</summary>
    static readonly Duration TipCooldown = Duration.Minutes(3);

    /// <summary>How long a tooltip about an offer that ends soon is visible, in seconds.</summary>
    const float TipVisibleTime = 3;

    readonly PromoLocationType _locationType;
    readonly PromoButtonView _promoView = new();
    readonly NotifyMark _notify = new();
    readonly MessageTooltip _tip = new() { position = TooltipPosition.Left, useClamp = false, autoClose = false };
    PromoBehaviour[] _promos = [];
    int _index;
    Timestamp _lastTimeLabel;

    /// <summary>The offer whose end the last tooltip announced, or null before the first tooltip. Clicks open it until it has ended.</summary>
    PromoBehaviour? _activeLabelPromo;

    public MultiPromoButton(PromoLocationType locationType)
    {
        _locationType = locationType;
        _promoView.Object.Add(new Button { Clicked = OnClickAnyPromo });
        _promoView.Add(_notify.On(Anchor.TopRight, 6, 12));
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [_promoView, _tip];
    }

    /// <summary>The offer that the button shows now, or null if it is hidden.</summary>
    public PromoBehaviour? Shown => _promoView.Object.Active ? _promoView.Promo : null;

    public SceneObject Target => _promoView.Object;

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => Invalidate()));
        OwnWhileEnabled(Timer.SetInterval(ShowNext, ChangeTime).Stop);
        OwnWhileEnabled(Timer.SetTimeout(CheckTip, Timestamp.Now + FirstTipDelay).Stop);
        OwnWhileEnabled(Timer.SetInterval(CheckTip, TipInterval).Stop);
    }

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

    /// <summary>Shows a tooltip if an offer ends soon and the tooltip hasn't said so yet.</summary>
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

    /// <summary>Opens the offer that the last tooltip announced, if it is still running. Otherwise opens the one that the button shows.</summary>
    void OnClickAnyPromo()
    {
        var first = _activeLabelPromo is { IsActivePromo: true } ? _activeLabelPromo : _promoView.Promo;
        Open().Forget();

        async Task Open()
        {
            await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = first });
            Invalidate();
        }
    }
}
