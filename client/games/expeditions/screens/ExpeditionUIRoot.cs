using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>What lies over the map of an expedition.</summary>
public sealed class ExpeditionUIRoot : UIComponent, IDropTargetProvider
{
    static readonly Lkey Home = "Home";

    public ExpeditionUIRoot()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        HomeButton.Localized(Home);
        HomeButton.Clicked = () => WorldController.Instance?.ChangeSceneToHome().Forget();
        (HomeButton.Rect.Anchor, HomeButton.Rect.Position) = (Anchor.BottomRight, new(-194, 26));
        Energy.Rect.Anchor = Anchor.TopLeft;
        Children = [QuestButton.At(24, 150), HomeButton, Energy];
    }

    public ExpeditionQuestButton QuestButton { get; } = new();

    public ExpeditionEnergyCount Energy { get; } = new();

    public MenuButton HomeButton { get; } = new(Tone.Sky, "boat", "");

    /// <summary>The score of an event flies to the logbook.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => Object.IsLive && QuestButton.IsTarget(stack) ? QuestButton : null;

    /// <summary>Narrow windows have the level in the first row and the energy in the second.</summary>
    protected override void OnEnable() => Energy.Rect.Position = MainScreen.IsNarrow ? new(76, -116) : new(478, -32);
}
