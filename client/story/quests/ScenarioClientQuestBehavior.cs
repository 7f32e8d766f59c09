using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Story;

/// <summary>A quest that somebody tells of: with a scene and words when it begins, and again when it is done.</summary>
public class ScenarioClientQuestBehavior(ScenarioQuestData data, QuestProgress? progress) : AutoStartClientQuestBehaviour(data, progress)
{
    /// <summary>That it opens; -1 for none.</summary>
    readonly int _chapter = FindChapter(data);

    /// <summary>One of the two is being told.</summary>
    bool _scenarioInProgress;

    /// <summary>Keeps lessons away from the first scene until the last window is closed.</summary>
    TutorialSystem.LockInstance? _quiet;

    /// <summary>The player has been told how it begins, unless that was in an earlier session.</summary>
    bool _isTold;

    public new ScenarioQuestData data => (ScenarioQuestData)base.data;

    /// <summary>A template is started by others, for something of its own. A chapter opens when those before it are told.</summary>
    public bool CanStart => !HasLeft && !running && !data.isGeneric && _chapter <= Stories.InstanceReadonly.currentChapter && data.GetRequirement().Satisfied();

    public override bool ShowIcon => CanStart;

    public override bool HasThanksPage => !data.finishText.IsEmptyValue;

    public override bool CanAutoComplete => !_scenarioInProgress && base.CanAutoComplete;

    /// <summary>It is told how the quest begins even when there is nothing left to do.</summary>
    protected virtual bool ForcePlayStartScenario => false;

    /// <summary>The player isn't there any more. There is nobody to tell anything.</summary>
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
                AllowLessons();
        }
    }

    public override async Task Complete()
    {
        if (_scenarioInProgress || !CanComplete)
            return;
        _scenarioInProgress = true;
        try
        {
            // Without tasks it ends as soon as it is told. If it hasn't, the player left in the middle.
            if (ForcePlayStartScenario && !_isTold && data.elements.Length == 0)
                await TellBeginning();
            var thanks = await Tell(data.finishScenario, !HasThanksPage);
            if (HasLeft || !CanComplete)
                return;
            await CompleteQuest();
            thanks?.DropRewards();
            // What has waited to be taught goes first.
            AllowLessons();
            if (thanks is { LeadsToJournal: true } && !TutorialSystem.active)
                ScreenController.Screen<StoryScreen>().Show().Forget();
        }
        finally
        {
            _scenarioInProgress = false;
            AllowLessons();
        }
    }

    static int FindChapter(ScenarioQuestData data) => Array.FindIndex(StoriesData.Instance!.chapters, chapter => data.Equals(chapter.opening));

    /// <summary>Nobody but the player decides when it begins.</summary>
    protected override Task AutoStart() => Task.CompletedTask;

    /// <summary>Ends a quest without a word.</summary>
    protected async Task CompleteSilently()
    {
        if (_scenarioInProgress || !CanComplete)
            return;
        _scenarioInProgress = true;
        try
        {
            await CompleteQuest();
        }
        finally
        {
            _scenarioInProgress = false;
        }
    }

    async Task StartInternal()
    {
        if (_scenarioInProgress || !CanStart)
            return;
        _scenarioInProgress = true;
        try
        {
            await StartQuest();
            while (!running && !HasLeft)
                await 0f;
            if (HasLeft || CanComplete && !ForcePlayStartScenario)
                return;
            await TellBeginning();
        }
        finally
        {
            _scenarioInProgress = false;
        }
    }

    async Task TellBeginning()
    {
        _isTold = true;
        if (data.beginScenario != null && Stories.InstanceReadonly.NeedUnlock)
            await new Stories.UnlockRequest();
        await Tell(data.beginScenario, data.caption.IsEmptyValue || data.elements.Length == 0);
    }

    void AllowLessons()
    {
        _quiet?.Dispose();
        _quiet = null;
    }

    /// <summary>Plays the scene, and then shows who gives the quest and what they say.</summary>
    /// <returns>What has shown it, closed by now.</returns>
    async Task<QuestScreen?> Tell(ScenarioData? scene, bool hasNothingToSay)
    {
        _quiet ??= await Scenario.WaitForTurn(scene);
        await Scenario.Start(scene, lockInstance: _quiet);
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
