using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// The player's part in the introduction, between the steps of GameSceneFarmDog.Introduction.cs:
// 1. The player completes the quest that announces the dog, and waits for the dog.
// 2. A click on the doghouse's empty lot or on the dog's button in the HUD unlocks the dog, and the player waits for its house.
// 3. Another click finishes the house.
// Setting Next makes a step of the introduction due. AutoScreenSystem shows it as soon as no other screen is open.
public sealed partial class GameSceneFarmDog
{
    /// <summary>Whether the player is waiting for the dog or its house. When the time is up, this stays true until the player continues.</summary>
    static bool IsPlayerWaiting => !Dog.endTime.IsNull;

    public bool TryStartDogQuest()
    {
        var quest = QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) as ScenarioClientQuestBehavior;
        bool isAnnounced = Dog.UnlockedDog || IsPlayerWaiting;
        if (isAnnounced || quest is not { CanStart: true })
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Unlocks the dog or finishes its house, if the wait for it is over. Otherwise shows the remaining time.</summary>
    public async Task TryFinishDogState()
    {
        if (!IsPlayerWaiting || Locked)
            return;
        if (Dog.CanUnlockDogNow)
            await FinishWaitForDog();
        else if (Dog.CanBuildDefaultDoghouseNow)
            await FinishWaitForHouse();
        else
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
    }

    internal static void Track(AnalyticsEvent.FarmDogStatStep step) => AnalyticsEvent.DogProgress(step).ClientTrack();

    static async Task FinishWaitForDog()
    {
        // Without the lock, a click on the lot could send the request again while the first one is still waiting, and the second one would fail.
        using (WorldController.Instance!.Lock())
            await new FarmDog.UnlockDog();
        Next = DogState.UnlockDogFinish;
        AutoScreenSystem.TryShowScreens().Forget();
    }

    static async Task FinishWaitForHouse()
    {
        await new FarmDog.BuildDefaultDoghouse();
        Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene2Started);
        await Scenario.Start(FarmDogData.Instance.buildDoghouseFinish);
    }

    /// <summary>Waits for the quest that announces the dog, or shows at the doghouse which step comes next. Called when the farm has loaded.</summary>
    void PrepareIntroduction()
    {
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        // Null if the player has completed the quest that announces the dog.
        var requirement = FarmDogData.Instance.GetRequirement();
        if (Dog.UnlockedDog || requirement == null)
        {
            DoghouseEntity?.UpdateDogState();
            return;
        }
        Own(new FarmDogQuestTracker());
        var completion = Await.GetAwaiter(requirement);
        completion.OnCompleted(OnDogPrerequisitesCompleted);
        Own(() => completion.Cancel(OnDogPrerequisitesCompleted));
    }

    /// <summary>Makes the first step of the introduction due. Called when the player has completed the quest that announces the dog.</summary>
    void OnDogPrerequisitesCompleted()
    {
        Next = DogState.UnlockDogTeaser;
        DoghouseEntity?.UpdateDogState();
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
