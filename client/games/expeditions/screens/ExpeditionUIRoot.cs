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
        (InventoryButton.Rect.Anchor, InventoryButton.Rect.Position) = (Anchor.BottomRight, new(-16, 26));
        Children = [QuestButton, HomeButton, InventoryButton, Energy];
    }

    /// <summary>Narrow windows have the level in the first row and the energy in the second.</summary>
    public static Vector2 EnergyPlace => MainScreen.IsNarrow ? new(76, -116) : new(478, -32);

    public ExpeditionQuestButton QuestButton { get; } = new();

    public ExpeditionInventoryButton InventoryButton { get; } = new();

    public ExpeditionEnergyCount Energy { get; } = new();

    public MenuButton HomeButton { get; } = new(Tone.Sky, "boat", "");

    /// <summary>What is found flies into the bag, food to the energy, and the score of an event to the logbook.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => !Object.IsLive ? null
        : Energy.IsTarget(stack) ? Energy
        : ExpeditionInventoryButton.IsTarget(stack) ? InventoryButton
        : QuestButton.IsTarget(stack) ? QuestButton
        : null;

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        Arrange();
    }

    /// <summary>Below the counters, which take two rows in narrow windows.</summary>
    void Arrange()
    {
        Energy.Rect.Position = EnergyPlace;
        QuestButton.At(24, MainScreen.IsNarrow ? 236 : 150);
    }
}
