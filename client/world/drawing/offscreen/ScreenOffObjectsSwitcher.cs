namespace Corvane.World;

/// <summary>Shows one of several objects, and chooses again each time they come into view.</summary>
public sealed class ScreenOffObjectsSwitcher(params ScreenOffObjectsActive.ScreenOffObjectActiveSetting[] screenOffObjectActiveGroup) : ScreenOffBaseSwitcher
{
    protected override bool IsEmpty => screenOffObjectActiveGroup.Length == 0;

    protected override ScreenOffBase CreateController() => new ScreenOffObjectsActive(screenOffObjectActiveGroup);
}
