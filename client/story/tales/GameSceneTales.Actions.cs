using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

// Completes the actions of the running tale and plays their scenarios. Each action uncovers letters of the tale's inscription. Paid actions cost lamp oil,
// and some of them ask a question. Timed actions have a deadline. If the player logs out during a scenario or on a screen, IsGone is true afterwards.
public sealed partial class GameSceneTales
{
    /// <summary>Whether an action is being completed, including its scenarios, so that nothing else should open.</summary>
    public bool HasActiveScenario { get; private set; }

    /// <summary>Completes an action of the running tale: plays its scenarios, asks its question and gives its rewards. The last action ends the tale.</summary>
    public async Task CompleteAction(TaleActionData action)
    {
        if (!CheckTale(action))
            return;
        HasActiveScenario = true;
        using var end = new Finally(() => HasActiveScenario = false);
        if (action is DefaultTaleActionData paid)
            await CompletePaidAction(paid);
        else
            await CompleteTimedAction(action);
    }

    /// <summary>Starts a timed action that the player has accepted: plays its scenario, then opens the tale's screen again.</summary>
    public async Task StartTimepressAction(TimepressTaleActionData action)
    {
        if (!CheckTale(action))
            return;
        await new Tales.StartTimepressAction { action = action };
        await StartScenario(action.startScenario, ScenarioType.Start, action);
        if (IsGone)
            return;
        UpdateActionTimers();
        await TaleScreen.ShowAfterTimepress(action);
    }

    /// <summary>Returns whether an action belongs to the running tale. Otherwise, logs an error.</summary>
    bool CheckTale(TaleActionData action)
    {
        bool isActive = action.owner.Equals(ActiveTale);
        if (!isActive)
            Log.Error("Not active tale's action", this);
        return isActive;
    }

    /// <summary>Plays the scenario of a paid action and asks its question. Completes the action after that, because the request contains the answer.</summary>
    async Task CompletePaidAction(DefaultTaleActionData action)
    {
        await StartScenario(action.finishScenario, ScenarioType.Default, action);
        bool? answer = action.choiceEnabled ? await WaitPaidChoice(action) : false;
        if (answer is { } isYes)
            await CompleteAnsweredAction(action, isYes);
    }

    /// <summary>Asks the question of an action until the player answers yes or no.</summary>
    /// <returns>Whether the answer is yes. Null if the player left the question, for example to get missing items: the action then isn't completed.</returns>
    async Task<bool?> WaitPaidChoice(DefaultTaleActionData action)
    {
        while (!IsGone)
        {
            var answer = await ScreenController.LeaveFor(() => Ask(action));
            switch (answer)
            {
                case TaleChoiceScreen.ScreenResult.Yes:
                    return true;
                case TaleChoiceScreen.ScreenResult.Cancel:
                    return false;
                case TaleChoiceScreen.ScreenResult.Replay:
                    await StartScenario(action.finishScenario, ScenarioType.Replay, action);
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

    /// <summary>Pays for an action and completes it. Plays the scenario that follows the answer, then shows the rewards in the world.</summary>
    /// <param name="isYes">The player's answer. False if the action has no question.</param>
    async Task CompleteAnsweredAction(DefaultTaleActionData action, bool isYes)
    {
        if (IsGone)
            return;
        var (rewards, letters) = await SendCompletion(action, isYes);
        // The counters leave out the rewards during the scenario, because these appear only after it.
        using (new FakeStack(rewards).Fly())
        {
            if (isYes)
                await StartScenario(action.choiceData?.yesScenario, ScenarioType.ChoiceYes, action);
            else if (action.choiceEnabled)
                await StartScenario(action.choiceData?.cancelScenario, ScenarioType.ChoiceCancel, action);
        }
        if (IsGone)
            return;
        DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
        // Players who lack letters get a last chance before the end of the tale. The tale's screen offers it when they next open it.
        if (Module.CanStartLastChance)
            NextTaleActionView.Instance.SetData(action.owner.LastChanceAction!);
        bool taleContinues = await TryContinueTale(action, letters);
        if (!taleContinues)
            return;
        if (Module.progress is { CompletedCount: 1 })
            TalesTipTutorial.Start().Forget();
        else if (isYes)
            TalesGoodChoiceTutorial.Start().Forget();
    }

    /// <summary>Completes a timed action and plays its scenario, then opens the tale's screen, where the rewards appear.</summary>
    async Task CompleteTimedAction(TaleActionData action)
    {
        var (rewards, letters) = await SendCompletion(action);
        using var unseen = new FakeStack(rewards).Fly();
        await StartScenario(action.finishScenario, ScenarioType.Default, action);
        bool taleContinues = !IsGone && await TryContinueTale(action, letters);
        if (!taleContinues)
            return;
        var screen = await TaleScreen.Show();
        if (screen != null)
            DropSystem.Drop(rewards, screen.Rect.ScreenAt(.5f, .5f), screen);
    }

    /// <summary>Sends the request that pays for an action and completes it.</summary>
    /// <returns>The rewards, and the number of letters that the player has found in the whole tale.</returns>
    static async Task<(ItemStack[] Rewards, int Letters)> SendCompletion(TaleActionData action, bool isYes = false)
    {
        // Count first, because the last action of a tale removes the letters from the profile.
        int letters = Module.progress!.EarnedRewardAmount + action.RewardAmount;
        if (isYes && action is DefaultTaleActionData asked)
            letters += asked.ChoiceReward.amount;
        var response = await new Tales.CompleteTaleAction { action = action, choiceResult = isYes };
        return ([.. response.rewards ?? []], letters);
    }

    /// <summary>Updates the world after a completed action, or ends the tale if that was its last one.</summary>
    /// <returns>Whether the tale continues. Also false if the player has logged out.</returns>
    async Task<bool> TryContinueTale(TaleActionData action, int letters)
    {
        var tale = action.owner;
        bool isComplete = Module.IsComplete(tale);
        await (isComplete ? ScreenController.LeaveFor(() => EndTale(action, letters)) : UpdateTale(tale));
        if (IsGone)
            return false;
        EventManager.Instance.Dispatch(new Changed());
        return !isComplete;
    }

    /// <summary>Plays the last scenario of a tale and opens its last screen, with the letters that the player has found.</summary>
    async Task EndTale(TaleActionData action, int letters)
    {
        var tale = action.owner;
        // Reward chests open after the tale's last screen, not during the black screen or the last scenario.
        using var quiet = AutoScreenSystem.Lock();
        await CompleteTale(tale, showEnd: async () =>
        {
            await StartScenario(tale.finalScenario, ScenarioType.Final, action);
            if (!IsGone)
                await ScreenController.Screen<TaleCompleteScreen>().Show((tale, FollowingTale, letters));
        });
    }
}
