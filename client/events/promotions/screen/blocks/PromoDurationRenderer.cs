namespace Corvane.Gui.Events;

/// <summary>The time until the promotion ends. Hidden if it has no end.</summary>
public sealed class PromoDurationRenderer : PromoBlockRenderer
{
    readonly TimeLabel _duration = new("", Palette.Cocoa, 32);

    public PromoDurationRenderer()
    {
        Rect.Size = new(0, 56);
        Children = [new Pill(56, _duration) { Color = Palette.Butter }];
    }

    protected override void Show(PromoView.Data data)
    {
        Object.Active = data.promo!.TimeRange != null;
        if (data.promo.TimeRange is { } range)
            _duration.Localized(new LTimeLeft(range.end, isShort: true));
    }
}
