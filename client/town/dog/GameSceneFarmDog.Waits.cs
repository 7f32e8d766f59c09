using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// What the player does before and between the steps of the introduction: completes a quest, waits for the dog, and later for its house in the same way. The
// profile contains the end of the current wait.
public sealed partial class GameSceneFarmDog
{
    /// <summary>Whether the <see cref="FarmDogUnlockTooltip"/> may show the remaining time. False while a scenario or tutorial about the dog is due.</summary>
    public bool CanShowTimer => Next < DogState.UnlockDogFinish;

    /// <summary>Starts the quest that announces the dog, if it is available.</summary>
    public bool TryStartDogQuest()
    {
        var quest = QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) as ScenarioClientQuestBehavior;
        if (Dog.UnlockedDog || !Dog.endTime.IsNull || quest is not { CanStart: true })
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Unlocks the dog or finishes its house, if the countdown for it has ended. Otherwise shows the remaining time.</summary>
    /// <remarks>Called when the player clicks the doghouse, its empty lot or the dog's button in the HUD.</remarks>
    public async Task TryFinishDogState()
    {
        if (Dog.endTime.IsNull || Locked)
            return;
        if (Dog.CanUnlockDogNow)
        {
            using (WorldController.Instance!.Lock())
                await new FarmDog.UnlockDog();
            Next = DogState.UnlockDogFinish;
            AutoScreenSystem.TryShowScreens().Forget();
        }
        else if (Dog.CanBuildDefaultDoghouseNow)
        {
            await new FarmDog.BuildDefaultDoghouse();
            Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene2Started);
            await Scenario.Start(FarmDogData.Instance.buildDoghouseFinish);
        }
        else
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
    }

    internal static void Track(AnalyticsEvent.FarmDogStatStep step) => AnalyticsEvent.DogProgress(step).ClientTrack();

    /// <summary>Waits for the quest that announces the dog, or shows at the doghouse which step comes next. Called when the farm has loaded.</summary>
    void PrepareIntroduction()
    {
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        if (Dog.UnlockedDog || FarmDogData.Instance.GetRequirement() is not { } quest)
        {
            DoghouseEntity?.UpdateDogState();
            return;
        }
        Own(new FarmDogQuestTracker());
        var completion = Await.GetAwaiter(quest);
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
