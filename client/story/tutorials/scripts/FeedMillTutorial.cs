using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to make feed. Starts when the player opens the feed mill, or closes the panel of a building with animals.</summary>
public static class FeedMillTutorial
{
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
        ManufactureScreen screen;
        if (ScreenController.Instance.IsScreen<ManufactureScreen>())
        {
            screen = await TutorialHelpers.WaitForScreen<ManufactureScreen>(active: true);
            await TutorialSteps.AnyTap().ShowText(text_1_b, ted);
        }
        else
            screen = await TutorialSteps.MoveToCharacterOpen<ManufactureScreen>(ted, [building], text_1_a, Pivot.bottomLeft, Pivot.center, "Tap FeedMill");

        // Don't keep the object, since the profile can replace it at any time.
        ManufactureEntity Mill() => building.Mill;
        if (!Mill().storage[0].isOccupied)
        {
            await TutorialSteps.AnyTap().ShowText(text_2, ted);
            await FillMill(screen, Mill);
        }
        // If the barn is full, the click opens the screen that enlarges the barn, which also ends the step.
        await TutorialSteps.Condition(() => !Mill().storage[0].isOccupied || !screen.active)
            .AllowUIObject(screen.StorageList.GetElement(0))
            .ShowText(text_5, ted)
            .Track("Collect feed");
        if (Inventory.InstanceReadonly.AvailableLevelUp)
            screen.Close();
    }

    /// <summary>Waits until the player has filled the mill with wheat, and allows nothing else. The mill is partly full, so three loads are enough.</summary>
    static async Task FillMill(ManufactureScreen screen, Func<ManufactureEntity> mill)
    {
        var wheat = screen.GetItemView(Items.wheat.itemId) ?? throw new AbortTutorialException("No wheat in FeedMill");
        for (int load = 0; !mill().storage[0].isOccupied; load++)
        {
            int fill = mill().fill;
            var step = TutorialSteps.Condition(() => mill().fill != fill || mill().storage[0].isOccupied)
                .AllowUIObject(wheat, addArrow: false)
                .ShowText(load == 0 ? text_3 : text_4, ted)
                .HideTextOnAction()
                .AddHand([wheat, screen.CurrentMachine], Items.wheat.icon.GetSprite())
                .Track(load == 0 ? "Drop wheat" : "Drop more wheat");
            // After the first load, also point at the tray, which shows how much wheat is still missing.
            if (load == 1)
                step = step.AddArrow(screen.CurrentMachine.Tray, Pivot.middleLeft, animate: false);
            await step;
        }
    }
}
