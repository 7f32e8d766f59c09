/*
 * Keeps a HUD button in step with the running migration promotion. A Changed event invalidates the
 * button, and UpdateData then picks the promotion again, which decides whether the button is
 * visible and what a click opens.
 */
using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The HUD's button for <see cref="FarrowindMigrationScreen"/>, which advertises another game. Hidden while that game isn't promoted.</summary>
public sealed class FarrowindMigrationButton : HudButton<Promotions>
{
    const float Size = 112;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly TimeLabel _timer = new("", Palette.Cocoa);
    FarrowindMigrationPromoBehavior? _promo;

    public FarrowindMigrationButton() : base(new(Size))
    {
        // The pill is placed at (56, 120), which is 8 units beyond the icon's height of 112.
        Body.Add(_icon.At(0, 0, Size, Size), new Pill(40, _timer).Around(Size / 2, Size + 8));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => Invalidate()));
    }

    protected override void Open() => _promo?.ShowScreen().Forget();

    protected override void UpdateData()
    {
        _promo = PromoSystem.GetActivePromos(PromoLocationType.Home).OfType<FarrowindMigrationPromoBehavior>().FirstOrDefault();
        IsShown = _promo != null;
        // Fails for a null promotion as well, so the code below can use both.
        if (_promo is not { TimeRange: { } range })
            return;
        _icon.Show(_promo.Data.icon.GetSprite());
        _timer.Localized(new LTimeLeft(range.end, isShort: true));
    }
}
