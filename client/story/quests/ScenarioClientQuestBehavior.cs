using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Controls a quest with a scenario at its start and another one at its end. After each of them, a screen can show the quest.</summary>
public class ScenarioClientQuestBehavior(ScenarioQuestData data, QuestProgress? progress) : AutoStartClientQuestBehaviour(data, progress)
{
    /// <summary>The index of the story chapter from which the quest can start: the one that it opens. 0 if it opens none.</summary>
    readonly int _chapter = Math.Max(0, Array.FindIndex(StoriesData.Instance!.chapters, chapter => data.Equals(chapter.opening)));

    readonly QuestScenes _scenes = new();

    /// <summary>Whether <see cref="PlayAlone"/> is running.</summary>
    bool _scenarioInProgress;

    /// <summary>Whether the quest's introduction was shown since the last login.</summary>
    bool _isIntroduced;

    public new ScenarioQuestData data => (ScenarioQuestData)base.data;

    public bool CanStart => !HasLeft && !running && !data.isGeneric && _chapter <= Stories.InstanceReadonly.currentChapter && data.GetRequirement().Satisfied();

    public override bool ShowIcon => CanStart;

    public override bool HasThanksPage => !data.finishText.IsEmptyValue;

    public override bool CanAutoComplete => !_scenarioInProgress && base.CanAutoComplete;

    /// <summary>Whether nothing more may be shown, because the player has logged out or the quest has ended.</summary>
    internal bool HasLeft => IsDisposed || Profile.current == null;

    /// <summary>Whether the quest's introduction is shown even if all its tasks are already done.</summary>
    protected virtual bool ForcePlayStartScenario => false;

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
        // A quest without tasks ends with its introduction. If it is still running after a login, the player left the game during the introduction.
        bool mustRepeatIntroduction = ForcePlayStartScenario && !_isIntroduced && data.elements.Length == 0;
        if (mustRepeatIntroduction)
            await Introduce();
        var thanks = await _scenes.Play(this, data.finishScenario, HasThanksPage);
        // Another device may have completed the quest in the meantime.
        if (HasLeft || !CanComplete)
            return;
        await CompleteQuest();
        thanks?.DropRewards();
        // Waiting tutorials come first. The journal opens only if no tutorial has started.
        _scenes.UnlockTutorials();
        if (thanks is { LeadsToJournal: true } && !TutorialSystem.active)
            ScreenController.Screen<StoryScreen>().Show().Forget();
    }

    /// <summary>Runs the start or the completion of the quest, unless one of them is already running. Tutorials can start again when it has ended.</summary>
    async Task PlayAlone(Func<Task> play)
    {
        if (_scenarioInProgress)
            return;
        _scenarioInProgress = true;
        using var unlocking = new Finally(_scenes.UnlockTutorials);
        using var end = new Finally(() => _scenarioInProgress = false);
        await play();
    }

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
        await _scenes.Play(this, data.beginScenario, hasScreen: !data.caption.IsEmptyValue && data.elements.Length > 0);
    }
}
