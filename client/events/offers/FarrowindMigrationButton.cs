using Corvane.Events;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The way to <see cref="FarrowindMigrationScreen"/>, on the main screen. It is there while players are told of that game.</summary>
public sealed class FarrowindMigrationButton : UIComponent
{
    const float Size = 112;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly TimeLabel _timer = new("", Palette.Cocoa);
    FarrowindMigrationPromoBehavior? _promo;

    public FarrowindMigrationButton()
    {
        With = [new TouchArea(), new Button { Clicked = () => _promo?.ShowScreen().Forget() }];
        Rect.Size = new(Size);
        this.Add(_icon.At(0, 0, Size, Size), new Pill(40, _timer).Around(Size / 2, Size + 8));
    }

    /// <summary>Promotions have begun or ended.</summary>
    public void UpdateView()
    {
        _promo = PromoSystem.GetActivePromos(PromoLocationType.Home).OfType<FarrowindMigrationPromoBehavior>().FirstOrDefault();
        Object.Active = _promo != null;
        if (_promo is not { TimeRange: { } range })
            return;
        _icon.Show(_promo.Data.icon.GetSprite());
        _timer.Localized(new LTimeLeft(range.end, isShort: true));
    }
}
