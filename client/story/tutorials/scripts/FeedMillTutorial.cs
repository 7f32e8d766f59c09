using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to make feed. Starts when the player opens the feed mill, or closes the panel of a building with animals.</summary>
public static class FeedMillTutorial
{
    // The names are also the keys of the translations. text_1_a leads to the mill. If its panel is already open, text_1_b replaces text_1_a.
    static readonly Lkey text_1_a = "Cows are always hungry. The mill makes their feed: click it.";
    static readonly Lkey text_1_b = "This is the mill. It turns our crops into feed.";
    static readonly Lkey text_2 = "Wheat, corn, grass: it grinds them all. Once it ground my hat.";
    static readonly Lkey text_3 = "Drag some wheat onto the millstones.";
    static readonly Lkey text_4 = "More, until every hole is full.";
    static readonly Lkey text_5 = "Fresh feed. Click to take it: the cows can smell it already.";

    static CharacterData ted => GlobalConfigs.Instance.characters.ted;
    static CommonItems Items => GlobalConfigs.Instance.items;

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.FeedMill, Steps, when: FirstStartTutorial.Completed);

    /// <summary>Starts the tutorial after the panel of a pen has closed. If another screen opens instead, the next visit to a pen tries again.</summary>
    public static async Task StartAfterPen()
    {
        var screens = ScreenController.Instance;
        // The click that closed the panel may also open another screen, which takes up to three frames. The screen for a new level may come first.
        int quietFrames = 0;
        while (quietFrames < 3)
        {
            await 0f;
            bool isBusy = screens.InTransition || screens.IsScreen<LevelUpScreen>();
            quietFrames = isBusy ? 0 : quietFrames + 1;
        }
        if (screens.IsScreen<MainScreen>())
            await Start();
    }

    static async Task Steps()
    {
        if (ScreenController.Instance.IsScreen<LevelUpScreen>())
            await TutorialSteps.AllowScreen<LevelUpScreen>();
        var building = GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId) as ManufactureEntityBehaviour
            ?? throw new AbortTutorialException("No FeedMill");
        var panel = await OpenMill(building);
        if (!HasFeed(building))
        {
            await TutorialSteps.AnyTap().ShowText(text_2, ted);
            await FillMill(building, panel);
        }
        // If the barn is full, the click opens the screen that enlarges the barn, which also ends the step.
        await TutorialSteps.Condition(() => !HasFeed(building) || !panel.active)
            .AllowUIObject(panel.StorageList.GetElement(0))
            .ShowText(text_5, ted)
            .Track("Collect feed");
        // The screen for a new level should open above the farm, not above this panel.
        if (Inventory.InstanceReadonly.AvailableLevelUp)
            panel.Close();
    }

    static bool HasFeed(ManufactureEntityBehaviour building) => building.Mill.storage[0].isOccupied;

    /// <summary>Waits until the player has opened the panel of the mill, or explains it if it is already open.</summary>
    static async Task<ManufactureScreen> OpenMill(ManufactureEntityBehaviour building)
    {
        if (!ScreenController.Instance.IsScreen<ManufactureScreen>())
            return await TutorialSteps.MoveToCharacterOpen<ManufactureScreen>(ted, [building], text_1_a, Pivot.bottomLeft, Pivot.center, "Tap FeedMill");
        var panel = await TutorialHelpers.WaitForScreen<ManufactureScreen>(active: true);
        await TutorialSteps.AnyTap().ShowText(text_1_b, ted);
        return panel;
    }

    /// <summary>Waits until the player has filled the mill with wheat. The mill is partly full, so three loads are enough.</summary>
    static async Task FillMill(ManufactureEntityBehaviour building, ManufactureScreen panel)
    {
        var wheat = panel.GetItemView(Items.wheat.itemId) ?? throw new AbortTutorialException("No wheat in FeedMill");
        await AddWheat(text_3, "Drop wheat");
        // The tray shows how much wheat is still missing.
        await AddWheat(text_4, "Drop more wheat").AddArrow(panel.CurrentMachine.Tray, Pivot.middleLeft, animate: false);
        while (!HasFeed(building))
            await AddWheat(text_4, "Drop more wheat");

        ITutorialStep AddWheat(Lkey text, string label)
        {
            int fill = building.Mill.fill;
            return TutorialSteps.Condition(() => building.Mill.fill != fill || HasFeed(building))
                .AllowUIObject(wheat, addArrow: false)
                .ShowText(text, ted).HideTextOnAction()
                .AddHand([wheat, panel.CurrentMachine], Items.wheat.icon.GetSprite())
                .Track(label);
        }
    }
}
