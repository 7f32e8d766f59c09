using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>The part of the HUD that is only shown on the map of an expedition.</summary>
public sealed class ExpeditionUIRoot : UIComponent, IDropTargetProvider
{
    static readonly Lkey Home = "Home";

    public ExpeditionUIRoot()
    {
        this.In(Anchor.Fill);
        HomeButton.Localized(Home);
        HomeButton.Clicked = () => WorldController.Instance?.ChangeSceneToHome().Forget();
        Children = [QuestButton, HomeButton.In(Anchor.BottomRight, new(0, 0, 194, 26)), InventoryButton.In(Anchor.BottomRight, new(0, 0, 16, 26)), Energy];
    }

    /// <summary>The position of the energy counter. In narrow windows it is in the second row, below the player's level.</summary>
    public static Vector2 EnergyPosition => MainScreen.IsNarrow ? new(76, -116) : new(478, -32);

    public ExpeditionQuestButton QuestButton { get; } = new();

    public ExpeditionInventoryButton InventoryButton { get; } = new();

    public ExpeditionEnergyCount Energy { get; } = new() { Rect = { Anchor = Anchor.TopLeft } };

    public MenuButton HomeButton { get; } = new(Tone.Sky, "boat", "");

    /// <summary>Returns where a reward flies: items to the bag, energy to its counter, and an event's score to the logbook. Null for other rewards.</summary>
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

    /// <summary>Positions the energy counter and the logbook. In narrow windows, the counters above them take two rows.</summary>
    void Arrange()
    {
        Energy.Rect.Position = EnergyPosition;
        QuestButton.At(24, MainScreen.IsNarrow ? 236 : 150);
    }
}
