using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The badge "x2": the next game counts double after a win. Events with other factors show an <see cref="EventStreakRenderer"/> instead.</summary>
public sealed class EventX2Renderer : PromoBlockRenderer
{
    public EventX2Renderer()
    {
        Rect.Size = new(92);
        With = [new ShapeImage { Shape = new PlateShape(Tone.Berry.Face, 46) { Rim = (Palette.White, 5), HasShadow = true }, TakesPointers = false }];
        Children = [Lettering.Outlined("", 42, Tone.Berry.Ink).Localized(GlobalKeys.XValueMerged[2])];
    }

    protected override void Show(PromoView.Data data) =>
        Object.Active = data.promo is TLEEventPromoBehaviour { IsOpen: true, Progress.LastGameWon: true, Data.StreakRewardCoef.Count: 0 };
}
