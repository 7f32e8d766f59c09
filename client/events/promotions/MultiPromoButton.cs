using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The button on the main screen that opens the offers. It shows them in turn. When an offer ends soon, a tooltip says so once.</summary>
public sealed class MultiPromoButton : ProfileWidget<Promotions>
{
    static readonly Lkey EndsSoon = "Only for a little while longer";

    /// <summary>How long the button shows each offer.</summary>
    static readonly Duration ChangeTime = Duration.Seconds(10);

    readonly PromoLocationType _locationType;
    readonly PromoButtonView _promoView = new();
    readonly NotifyMark _notify = new();
    readonly OfferEndTip _endTip;
    PromoBehaviour[] _promos = [];
    int _index;

    public MultiPromoButton(PromoLocationType locationType)
    {
        _locationType = locationType;
        _endTip = new(locationType, _promoView, EndsSoon);
        _promoView.Object.Add(new Button { Clicked = () => OnClickAnyPromo().Forget() });
        _promoView.Add(_notify.On(Anchor.TopRight, 6, 12));
        With = [new Column { FitsWidth = true, FitsHeight = true }, _endTip];
        Children = [_promoView];
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => Invalidate()));
        FollowWhileEnabled(() => Timer.SetInterval(ShowNext, ChangeTime).Stop);
    }

    /// <summary>The offer that the button shows now, or null if it is hidden.</summary>
    public PromoBehaviour? Shown => _promoView.Object.Active ? _promoView.Promo : null;

    /// <summary>The part of the button that reacts to clicks.</summary>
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
        // The shown offer may have ended.
        if (hasChanged)
            ShowNext();
    }

    /// <summary>Shows the next offer. They take turns without end, so it doesn't matter with which one the button begins.</summary>
    void ShowNext()
    {
        if (_promos.Length == 0)
            return;
        _index = (_index + 1) % _promos.Length;
        if (_promoView.Promo != _promos[_index])
            _promoView.SetData((_promos[_index], _promos.Length > 1));
    }

    /// <summary>Opens the offers. Begins with the offer of the last tooltip if it is still running, otherwise with the one on the button.</summary>
    async Task OnClickAnyPromo()
    {
        var first = _endTip.activeLabelPromo is { IsActivePromo: true } ending ? ending : _promoView.Promo;
        await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = first });
        Invalidate();
    }
}
