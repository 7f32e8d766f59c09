using Corvane.Gui;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Controls a quest with a scenario and a dialogue at its start, and again at its end.</summary>
public class ScenarioClientQuestBehavior(ScenarioQuestData data, QuestProgress? progress) : AutoStartClientQuestBehaviour(data, progress)
{
    /// <summary>The index of the story chapter that the quest opens, or -1 if it opens none.</summary>
    readonly int _chapter = FindChapter(data);

    /// <summary>Whether the quest is being started or completed, including its scenarios and screens.</summary>
    bool _scenarioInProgress;

    /// <summary>Prevents tutorials from starting while the quest plays its scenarios and shows its screens. Null at other times.</summary>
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

    public async Task Start()
    {
        try
        {
            await StartInternal();
            if (!HasLeft && CanComplete)
                await Complete();
        }
        finally
        {
            if (!_scenarioInProgress)
                UnlockTutorials();
        }
    }

    public override async Task Complete()
    {
        if (_scenarioInProgress || !CanComplete)
            return;
        _scenarioInProgress = true;
        try
        {
            // A quest without tasks ends with its introduction. If it is still running, the player left the game during the introduction, so show that again.
            if (ForcePlayStartScenario && !_isIntroduced && data.elements.Length == 0)
                await Introduce();
            var thanks = await PlayAndShowScreen(data.finishScenario, !HasThanksPage);
            if (HasLeft || !CanComplete)
                return;
            await CompleteQuest();
            thanks?.DropRewards();
            // Waiting tutorials come first. The journal opens only if no tutorial has started.
            UnlockTutorials();
            if (thanks is { LeadsToJournal: true } && !TutorialSystem.active)
                ScreenController.Screen<StoryScreen>().Show().Forget();
        }
        finally
        {
            _scenarioInProgress = false;
            UnlockTutorials();
        }
    }

    static int FindChapter(ScenarioQuestData data) => Array.FindIndex(StoriesData.Instance!.chapters, chapter => data.Equals(chapter.opening));

    /// <summary>Does nothing: the player starts quests with scenarios, or <see cref="StoryFeature"/> does if they have <c>autoStartScenario</c>.</summary>
    protected override Task AutoStart() => Task.CompletedTask;

    protected async Task CompleteSilently()
    {
        if (_scenarioInProgress || !CanComplete)
            return;
        _scenarioInProgress = true;
        using var end = new Finally(() => _scenarioInProgress = false);
        await CompleteQuest();
    }

    async Task StartInternal()
    {
        if (_scenarioInProgress || !CanStart)
            return;
        _scenarioInProgress = true;
        using var end = new Finally(() => _scenarioInProgress = false);
        await StartQuest();
        while (!running && !HasLeft)
            await 0f;
        if (HasLeft || CanComplete && !ForcePlayStartScenario)
            return;
        await Introduce();
    }

    async Task Introduce()
    {
        _isIntroduced = true;
        if (data.beginScenario != null && Stories.InstanceReadonly.NeedUnlock)
            await new Stories.UnlockRequest();
        await PlayAndShowScreen(data.beginScenario, data.caption.IsEmptyValue || data.elements.Length == 0);
    }

    void UnlockTutorials() => Utils.Take(ref _tutorialLock)?.Dispose();

    /// <summary>Plays a scenario of the quest, then shows the <see cref="QuestScreen"/> and waits until the player has closed it.</summary>
    /// <param name="hasNothingToSay">Whether to leave out the screen.</param>
    /// <returns>The closed screen, or null if it wasn't shown.</returns>
    async Task<QuestScreen?> PlayAndShowScreen(ScenarioData? scene, bool hasNothingToSay)
    {
        _tutorialLock ??= await Scenario.WaitForTurn(scene);
        await Scenario.Start(scene, lockInstance: _tutorialLock);
        if (HasLeft)
            return null;
        if (hasNothingToSay)
        {
            await .1f;
            return null;
        }
        var screen = await ScreenController.Screen<QuestScreen>().Show(this);
        await screen;
        return screen;
    }
}
