using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

// What the player does for the tale, with the scenes that tell of it.
public sealed partial class GameSceneTales
{
    /// <summary>An action is being told, and nothing shall come in between.</summary>
    public bool HasActiveScenario { get; private set; }

    /// <summary>Tells how an action is done, asks what it asks, and goes on with the tale.</summary>
    public async Task CompleteAction(TaleActionData action)
    {
        if (!IsOfActiveTale(action))
            return;
        HasActiveScenario = true;
        try
        {
            if (action is TimepressTaleActionData)
                await CompleteTimedAction(action);
            else
                await CompletePaidAction(action);
        }
        finally
        {
            HasActiveScenario = false;
        }
    }

    /// <summary>The player takes on an action with a deadline.</summary>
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

    /// <summary>Its scene comes first, since it may end with a question.</summary>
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
        if (await GoOn(tale, action, letters))
            return;
        if (Module.progress is { CompletedCount: 1 })
            TalesTipTutorial.Start().Forget();
        else if (isYes)
            TalesGoodChoiceTutorial.Start().Forget();
    }

    /// <summary>The player comes back to the book, where the rewards arrive.</summary>
    async Task CompleteTimedAction(TaleActionData action)
    {
        int letters = CountLetters(action);
        ItemStack[] rewards = [.. (await new Tales.CompleteTaleAction { action = action }).rewards ?? []];
        using (new FakeStack(rewards).Fly())
        {
            await StartScenario(action, ScenarioType.Default);
            if (IsGone || await GoOn(action.owner, action, letters) || await TaleScreen.Show() is not { } screen)
                return;
            DropSystem.Drop(rewards, screen.Rect.ScreenAt(.5f, .5f), screen);
        }
    }

    /// <summary>With those of the action that is about to be done. The end of a tale takes them all back.</summary>
    static int CountLetters(TaleActionData action) => Module.progress!.EarnedRewardAmount + action.RewardAmount;

    /// <summary>The world follows what was done. If that was all, the tale ends.</summary>
    /// <param name="tale">That runs.</param>
    /// <param name="action">That was done.</param>
    /// <param name="letters">That the player has with it.</param>
    /// <returns>Nothing more is to be told.</returns>
    async Task<bool> GoOn(TaleData tale, TaleActionData action, int letters)
    {
        bool isComplete = Module.IsComplete(tale);
        await (isComplete ? ScreenController.LeaveFor(() => End(tale, action, letters)) : UpdateTale(tale, isComplete: false));
        if (!IsGone)
            EventManager.Instance.Dispatch(new Changed());
        return isComplete || IsGone;
    }

    async Task End(TaleData tale, TaleActionData action, int letters)
    {
        // What it has given opens after its last page, and not over the night or its last scene.
        using var quiet = AutoScreenSystem.Lock();
        await UpdateTale(tale, isComplete: true);
        if (IsGone)
            return;
        await StartScenario(action, ScenarioType.Final);
        if (IsGone)
            return;
        await ScreenController.Screen<TaleCompleteScreen>().Show((tale, FollowingTale, letters));
        if (!IsGone)
            CompleteTale(tale);
    }

    /// <summary>Asks until there is an answer.</summary>
    /// <returns>Null: the player has left to earn what a yes takes. The action waits for them, and asks again.</returns>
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
        // The signpost stands before what the tale is about.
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
