using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The icon of one offer on the main screen. <see cref="MultiPromoButton"/> chooses the offer and handles clicks.</summary>
public sealed class PromoButtonView : UIComponent, IDataView<(PromoBehaviour Promo, bool Animate)>
{
    const float Size = 112;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(Size) } };
    readonly TimeLabel _timer = new("", Palette.Cocoa);
    readonly Pill _pill;
    Tween? _tween;

    public PromoButtonView()
    {
        _pill = new(40, _timer) { Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, -8) } };
        Rect.Size = new(Size);
        With = [new TouchArea()];
        Children = [_icon, _pill];
    }

    /// <summary>The offer, or null before <see cref="SetData"/>.</summary>
    public PromoBehaviour? Promo { get; private set; }

    public void SetData((PromoBehaviour Promo, bool Animate) data)
    {
        bool isReplacement = Promo != null && data.Animate;
        Promo = data.Promo;
        _tween?.Complete();
        if (isReplacement)
            AnimateReplacement();
        else
            UpdateView();
    }

    /// <summary>Subscribes to changes of promotions, because the end time of the offer may change.</summary>
    protected override void OnEnable() => OwnWhileEnabled(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => UpdateView()));

    void AnimateReplacement() => _tween = new Sequence(this)
        .Append(_icon.Object.ScaleTo(.5f, .25f, Ease.InQuad))
        .Call(UpdateView)
        .Append(_icon.Object.ScaleTo(1, .5f, Ease.OutBack));

    void UpdateView()
    {
        if (Promo == null)
            return;
        _icon.Sprite = Promo.Data.icon.GetSprite() ?? IconExtentions.GetIconSprite("giftLarge");
        // A daily offer stays visible after its time, until its content is renewed.
        _pill.Object.Active = Promo.TimeRange is { passed: false };
        if (Promo.TimeRange is { } range)
            _timer.Localized(new LTimeLeft(range.end, isShort: true));
    }
}
