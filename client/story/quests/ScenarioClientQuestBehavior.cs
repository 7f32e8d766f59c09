using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Controls a quest with a scenario and a screen at its start, and again at its end.</summary>
public class ScenarioClientQuestBehavior(ScenarioQuestData data, QuestProgress? progress) : AutoStartClientQuestBehaviour(data, progress)
{
    /// <summary>The index of the story chapter that the quest opens, or -1 if it opens none.</summary>
    readonly int _chapter = Array.FindIndex(StoriesData.Instance!.chapters, chapter => data.Equals(chapter.opening));

    /// <summary>Whether the quest is being started or completed, including its scenarios and screens.</summary>
    bool _scenarioInProgress;

    /// <summary>Prevents tutorials from starting between the scenarios and screens. Null until the first scenario begins.</summary>
    TutorialSystem.LockInstance? _tutorialLock;

    /// <summary>Whether the quest's introduction was shown since the last login.</summary>
    bool _isIntroduced;

    public new ScenarioQuestData data => (ScenarioQuestData)base.data;

    /// <summary>Whether the player can start the quest now. A quest that opens a chapter waits until the chapters before it are completed.</summary>
    public bool CanStart => !HasLeft && !running && !data.isGeneric && _chapter <= Stories.InstanceReadonly.currentChapter && data.GetRequirement().Satisfied();

    public override bool ShowIcon => CanStart;

    public override bool HasThanksPage => !data.finishText.IsEmptyValue;

    public override bool CanAutoComplete => !_scenarioInProgress && base.CanAutoComplete;

    /// <summary>Whether the quest's introduction is shown even if all its tasks are already done.</summary>
    protected virtual bool ForcePlayStartScenario => false;

    /// <summary>Whether nothing more may be shown, because the player has logged out or the quest has ended.</summary>
    bool HasLeft => IsDisposed || Profile.current == null;

    public override Task OnIconClick() => Start();

    /// <summary>Starts the quest if the player can start it now. Then completes it if all its tasks are done.</summary>
    public Task Start() => PlayAlone(async () =>
    {
        await StartInternal();
        if (!HasLeft && CanComplete)
            await PlayEnd();
    });

    public override Task Complete() => CanComplete ? PlayAlone(PlayEnd) : Task.CompletedTask;

    /// <summary>Does nothing: the player starts quests with scenarios, or <see cref="StoryFeature"/> does if they have <c>autoStartScenario</c>.</summary>
    protected override Task AutoStart() => Task.CompletedTask;

    /// <summary>Shows how the quest ends, and gives the player its rewards. Only called if all tasks are done.</summary>
    protected virtual async Task PlayEnd()
    {
        // A quest without tasks ends with its introduction. If it is still running, the player left the game during the introduction, so show that again.
        if (ForcePlayStartScenario && !_isIntroduced && data.elements.Length == 0)
            await Introduce();
        var thanks = await PlayAndShowScreen(data.finishScenario, HasThanksPage);
        // Another device may have completed the quest in the meantime.
        if (HasLeft || !CanComplete)
            return;
        await CompleteQuest();
        thanks?.DropRewards();
        // Waiting tutorials come first. The journal opens only if no tutorial has started.
        UnlockTutorials();
        if (thanks is { LeadsToJournal: true } && !TutorialSystem.active)
            ScreenController.Screen<StoryScreen>().Show().Forget();
    }

    /// <summary>Runs the start or the completion of the quest, unless one of them is already running. Tutorials can start again when it has ended.</summary>
    async Task PlayAlone(Func<Task> play)
    {
        if (_scenarioInProgress)
            return;
        _scenarioInProgress = true;
        using var end = new Finally(() =>
        {
            _scenarioInProgress = false;
            UnlockTutorials();
        });
        await play();
    }

    void UnlockTutorials() => Utils.Take(ref _tutorialLock)?.Dispose();

    /// <summary>Starts the quest and introduces it. Does nothing if the player can't start it now.</summary>
    async Task StartInternal()
    {
        if (!CanStart)
            return;
        await StartQuest();
        // The quest is running as soon as the QuestSystem has passed its progress to this object.
        await Await.While(() => !running && !HasLeft);
        if (!HasLeft && (ForcePlayStartScenario || !CanComplete))
            await Introduce();
    }

    /// <summary>Plays the first scenario of the quest, and shows its tasks. The first scenario of the story also unlocks the journal.</summary>
    async Task Introduce()
    {
        _isIntroduced = true;
        if (data.beginScenario != null && Stories.InstanceReadonly.NeedUnlock)
            await new Stories.UnlockRequest();
        await PlayAndShowScreen(data.beginScenario, hasScreen: !data.caption.IsEmptyValue && data.elements.Length > 0);
    }

    /// <summary>Plays a scenario of the quest. If it has a screen, then opens the <see cref="QuestScreen"/> and waits until the player has closed it.</summary>
    /// <returns>The closed screen, or null if it wasn't shown.</returns>
    async Task<QuestScreen?> PlayAndShowScreen(ScenarioData? scene, bool hasScreen)
    {
        _tutorialLock ??= await Scenario.WaitForTurn(scene);
        await Scenario.Start(scene, lockInstance: _tutorialLock);
        if (HasLeft)
            return null;
        if (!hasScreen)
        {
            // A short pause takes the place of the screen, so that the next scenario doesn't begin in the same moment.
            await .1f;
            return null;
        }
        var screen = await ScreenController.Screen<QuestScreen>().Show(this);
        await screen;
        return screen;
    }
}
