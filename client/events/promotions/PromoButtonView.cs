using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The icon of one offer on the main screen. It shrinks for a moment when another offer replaces it.</summary>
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

    public PromoBehaviour? Promo { get; private set; }

    public void SetData((PromoBehaviour Promo, bool Animate) data)
    {
        bool isFirst = Promo == null;
        Promo = data.Promo;
        _tween?.Kill();
        _icon.Object.Scale = new(1);
        if (!data.Animate || isFirst)
        {
            UpdateView();
            return;
        }
        _tween = _icon.Object.ScaleTo(.5f, .25f, Ease.InQuad).OnEnd(_ =>
        {
            UpdateView();
            _tween = _icon.Object.ScaleTo(1, .5f, Ease.OutBack);
        });
    }

    /// <summary>Subscribes to changes of promotions, because the end time of the offer may change.</summary>
    protected override void OnEnable() => OwnWhileEnabled(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => UpdateView()));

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
