/*
 * Plays the story from no completed quests up to level 40, then checks quests, chapters, lanterns
 * and scenes. At each level GrowUp enlarges the town, DoAllTasks fulfils the running quests, and
 * CollectAll takes their rewards in the journal. Watch follows each of these steps and clears away
 * scenes, tutorials and screens that would block the next one. Meanwhile an event handler gathers
 * the scenes in _seen.
 */
using Corvane.Gui.Story;
using Corvane.Modules;
using Corvane.Tests;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The whole story, for a player whose farm grows in leaps.</summary>
public sealed class StoryTests : IDisposable
{
    readonly StartedGame _game = new(frameTime: .1f);
    readonly HashSet<ScenarioData> _seen = [];

    TestApp App => _game.App;

    static UIScreen Top => ScreenController.Instance.Peek()!;
    static Stories Story => Stories.InstanceReadonly;
    static Quests Running => Quests.InstanceReadonly;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EightChaptersAreToldAndSevenLanternsBurn()
    {
        _game.RestartLater(Duration.Zero, quests: quests => quests.completed.Clear());
        // Must be registered before the first level, because a scene is recorded only when it
        // changes. The set ignores further changes of the same scene.
        EventManager.Instance.AddHandler<Scenario.Changed>(change => _seen.Add(change.scenario.Data));
        var quests = QuestsData.Instance.quests.OfType<StoryQuestData>().ToArray();
        // Visits each level at which a quest opens once, in ascending order, and ends with 40.
        // Quests for levels 5, 3 and 5 would give 3, 5, 40.
        foreach (int level in quests.Select(quest => quest.minlevel).Append(40).Distinct().Order())
        {
            App.Await(new GrowUp { level = level }.WaitForServerApprove());
            Watch();
            App.Await(new DoAllTasks().WaitForServerApprove());
            Watch();
            CollectAll();
        }

        Assert.Empty(quests.Where(quest => !Running.IsCompleted(quest)).Select(quest => quest.assetName));
        Assert.Equal(8, Story.currentChapter);
        // The lantern with index 6 stays dark, so seven of the eight burn.
        Assert.Equal([0, 1, 2, 3, 4, 5, 7], Enumerable.Range(0, 8).Where(GameSceneLanterns.Get()!.IsLit));
        var told = StoriesData.Instance!.chapters.SelectMany(chapter => new[] { chapter.opening!.beginScenario, chapter.finishScenario });
        Assert.Empty(told.Where(scene => !_seen.Contains(scene!)).Select(scene => scene!.assetName));
    }

    /// <summary>Opens the journal and takes the thanks for everything that is done.</summary>
    void CollectAll()
    {
        App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        App.Until(() => Top is StoryScreen { active: true });
        App.Advance(1);
        // Searches the items again in each round, because collecting one changes them. Also ends
        // when another screen lies over the journal.
        while (Top is StoryScreen journal && journal.Items.FirstOrDefault(item => item.CompleteButton.Object.Active) is { } done)
        {
            int before = Running.completed.Count;
            App.Click(done.CompleteButton.Rect);
            App.Until(() => Running.completed.Count > before);
            App.Advance(4);
        }
        App.Await(ScreenController.Instance.CloseAllScreens());
        Watch();
    }

    /// <summary>Looks at whatever comes by itself, until nothing more does.</summary>
    void Watch()
    {
        // Without any event this takes 15 rounds of 0.2 seconds, which is 3 seconds. An event sets
        // the counter to 0 and the loop raises it to 1, so 14 quiet rounds must follow.
        for (int quiet = 0; quiet < 15; quiet++)
        {
            App.Advance(.2f);
            if (Scenario.Active.Count > 0)
            {
                quiet = 0;
                App.Click(new Vector2(640, 600));
            }
            else if (TutorialSystem.active)
            {
                quiet = 0;
                TutorialSystem.Skip();
            }
            else if (Top is not MainScreen)
            {
                quiet = 0;
                // A screen that is locked or not yet active is left alone, but it has reset the
                // counter, so a later round tries again.
                if (Top is { active: true, Locked: false })
                    Top.Close();
            }
        }
    }

    sealed class GrowUp : Module<Quests>.Request
    {
        public int level;

        protected override void Process(Quests quests)
        {
            GrownTown.Build(level);
            // Builds all decorations and raises each building that already stands to the highest
            // level allowed. With required levels of 1, 5 and 12, a player at level 8 gets level
            // 2. Buildings at level 0 stay as they are.
            foreach (var slot in PlayerCity.Instance.slots.Values)
                if (slot is PlayerCitySlotDecoration decoration)
                    decoration.isBuilt = true;
                else if (slot is PlayerCitySlotBuilding { level: > 0 } building)
                    building.level = building.data!.levels.Count(row => row.requiredLevel <= level);
            // Must follow the loop, because the levels have been set directly.
            PlayerCity.Instance.RecalculateContribution();
            foreach (var lesson in new[] { TutorialId.FirstStartOrder, TutorialId.Cargoport, TutorialId.Hydroplane })
                Tutorial.Instance.tutorials[lesson] = (int)TutorialState.Completed;
        }
    }

    /// <summary>What is only counted has been done often enough.</summary>
    sealed class DoAllTasks : Module<Quests>.Request
    {
        protected override void Process(Quests quests)
        {
            // Reaches only quests that are in progress now. Those that start later have to wait
            // for the next level's request.
            foreach (var quest in quests.progress.Values)
                quest.ForceReachTargetValue();
        }
    }
}
