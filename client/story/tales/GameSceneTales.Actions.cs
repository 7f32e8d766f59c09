using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

// Completes the actions of a tale and plays their scenarios.
public sealed partial class GameSceneTales
{
    /// <summary>Whether an action is being completed, including its scenarios, so that nothing else should open.</summary>
    public bool HasActiveScenario { get; private set; }

    /// <summary>Completes an action of the running tale: plays its scenarios, asks its question and gives its rewards. The last action ends the tale.</summary>
    public async Task CompleteAction(TaleActionData action)
    {
        if (!IsOfActiveTale(action))
            return;
        HasActiveScenario = true;
        using var end = new Finally(() => HasActiveScenario = false);
        if (action is TimepressTaleActionData)
            await CompleteTimedAction(action);
        else
            await CompletePaidAction(action);
    }

    /// <summary>Starts a timed action that the player has accepted: plays its scenario, then opens the tale's screen again.</summary>
    public async Task StartTimepressAction(TimepressTaleActionData action)
    {
        if (!IsOfActiveTale(action))
            return;
        await new Tales.StartTimepressAction { action = action };
        await StartScenario(action, ScenarioType.Start);
        if (IsGone)
            return;
        UpdateActionTimers();
        await TaleScreen.ShowAfterTimepress(action);
    }

    bool IsOfActiveTale(TaleActionData action)
    {
        bool isActive = action.owner.Equals(ActiveTale);
        if (!isActive)
            Log.Error("Not active tale's action", this);
        return isActive;
    }

    /// <summary>Completes an action that costs lamp oil. Its scenario and question come first, because the request contains the player's answer.</summary>
    async Task CompletePaidAction(TaleActionData action)
    {
        var tale = action.owner;
        var question = action is DefaultTaleActionData { choiceEnabled: true } asked ? asked : null;
        await StartScenario(action, ScenarioType.Default);
        bool? answer = question == null ? false : await WaitPaidChoice(question);
        if (answer is not { } isYes || IsGone)
            return;
        int letters = CountLetters(action) + (isYes ? question!.ChoiceReward.amount : 0);
        ItemStack[] rewards = [.. (await new Tales.CompleteTaleAction { action = action, choiceResult = isYes }).rewards ?? []];
        using (new FakeStack(rewards).Fly())
            if (question != null)
                await StartScenario(action, isYes ? ScenarioType.ChoiceYes : ScenarioType.ChoiceCancel);
        if (IsGone)
            return;
        DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
        if (Module.CanStartLastChance)
            NextTaleActionView.Instance.SetData(tale.LastChanceAction!);
        if (await ContinueTale(tale, action, letters))
            return;
        if (Module.progress is { CompletedCount: 1 })
            TalesTipTutorial.Start().Forget();
        else if (isYes)
            TalesGoodChoiceTutorial.Start().Forget();
    }

    /// <summary>Completes a timed action, then opens the tale's screen, where the rewards appear.</summary>
    async Task CompleteTimedAction(TaleActionData action)
    {
        int letters = CountLetters(action);
        ItemStack[] rewards = [.. (await new Tales.CompleteTaleAction { action = action }).rewards ?? []];
        using (new FakeStack(rewards).Fly())
        {
            await StartScenario(action, ScenarioType.Default);
            if (IsGone || await ContinueTale(action.owner, action, letters) || await TaleScreen.Show() is not { } screen)
                return;
            DropSystem.Drop(rewards, screen.Rect.ScreenAt(.5f, .5f), screen);
        }
    }

    /// <summary>Returns how many letters the player will have after an action. Must be called before the action is completed.</summary>
    static int CountLetters(TaleActionData action) => Module.progress!.EarnedRewardAmount + action.RewardAmount;

    /// <summary>Updates the world after a completed action. Ends the tale if that was the last action.</summary>
    /// <returns>True if nothing more should be shown, because the tale has ended or the player has logged out.</returns>
    async Task<bool> ContinueTale(TaleData tale, TaleActionData action, int letters)
    {
        bool isComplete = Module.IsComplete(tale);
        await (isComplete ? ScreenController.LeaveFor(() => EndTale(tale, action, letters)) : UpdateTale(tale));
        if (!IsGone)
            EventManager.Instance.Dispatch(new Changed());
        return isComplete || IsGone;
    }

    async Task EndTale(TaleData tale, TaleActionData action, int letters)
    {
        // Reward chests open after the tale's last screen, not during the black screen or the last scenario.
        using var quiet = AutoScreenSystem.Lock();
        await CleanUp(tale);
        if (IsGone)
            return;
        await StartScenario(action, ScenarioType.Final);
        if (IsGone)
            return;
        await ScreenController.Screen<TaleCompleteScreen>().Show((tale, FollowingTale, letters));
        if (!IsGone)
            CompleteTale(tale);
    }

    /// <summary>Asks the question of an action until the player answers yes or no.</summary>
    /// <returns>Whether the answer is yes. Null if the player left the question, for example to get missing items: the action then isn't completed.</returns>
    async Task<bool?> WaitPaidChoice(DefaultTaleActionData action)
    {
        while (!IsGone)
        {
            switch (await ScreenController.LeaveFor(() => Ask(action)))
            {
                case TaleChoiceScreen.ScreenResult.Yes:
                    return true;
                case TaleChoiceScreen.ScreenResult.Cancel:
                    return false;
                case TaleChoiceScreen.ScreenResult.Replay:
                    await StartScenario(action, ScenarioType.Replay);
                    break;
                default:
                    return null;
            }
        }
        return null;
    }

    async Task<TaleChoiceScreen.ScreenResult?> Ask(DefaultTaleActionData action)
    {
        // Brings the subject of the question into view.
        if (GetEntities(action.owner).FirstOrDefault() is { } thing)
            await WorldController.Instance!.CameraController.MoveCameraTo(thing.Object.WorldPosition);
        return await ScreenController.Screen<TaleChoiceScreen>().Show(action).WaitForResult<TaleChoiceScreen, TaleChoiceScreen.ScreenResult?>();
    }

    static Task StartScenario(TaleActionData action, ScenarioType type)
    {
        var question = (action as DefaultTaleActionData)?.choiceData;
        return StartScenario(type switch
        {
            ScenarioType.Default or ScenarioType.Replay => action.finishScenario,
            ScenarioType.Start => (action as TimepressTaleActionData)?.startScenario,
            ScenarioType.ChoiceYes => question?.yesScenario,
            ScenarioType.ChoiceCancel => question?.cancelScenario,
            ScenarioType.Final => action.owner.finalScenario,
            _ => null,
        }, type, action.owner, action);
    }
}
