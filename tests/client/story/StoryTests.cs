using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the whole story with unlimited money and time.</summary>
public sealed class StoryTests : GameTests
{
    readonly HashSet<ScenarioData> _seen = [];
    readonly QuestPlayer _questPlayer;
    readonly TutorialPlayer _tutorialPlayer;

    public StoryTests() : base(new(frameTime: .1f)) => (_questPlayer, _tutorialPlayer) = (new(App), new(App) { OnIdle = () => { } });

    static Stories Story => Stories.InstanceReadonly;
    static Quests Running => Quests.InstanceReadonly;

    /// <summary>The journal must lead to what each task needs. Players must be able to do the task at once, unless a building needs a higher level.</summary>
    [Fact]
    public void AllChaptersCanBePlayedAndLightTheirLanterns()
    {
        Game.RestartLater(Duration.Zero, quests: quests => quests.completed.Clear());
        EventManager.Instance.AddHandler<Scenario.Changed>(change => _seen.Add(change.scenario.Data));
        var quests = QuestsData.Instance.quests.Where(quest => quest is { isGeneric: false, persistent: false }).ToArray();
        while (quests.Any(quest => !Running.IsCompleted(quest)))
        {
            Watch();
            if (QuestSystem.CanCompleteAny)
            {
                CollectAll();
            }
            else if (QuestSystem.GetQuestsWithIcon(1).FirstOrDefault() is { } offered)
            {
                Press(offered);
                App.Until(() => offered.running);
            }
            else if (QuestSystem.activeQuests.Values
                .FirstOrDefault(quest => quest.data is StoryQuestData or ScenarioQuestData && QuestPlayer.CanDo(quest)) is { } next)
            {
                GoThere(next);
                _questPlayer.Do(next);
            }
            else
            {
                Assert.True(Inventory.InstanceReadonly.level < 40, "Some quests haven't started at level 40");
                _questPlayer.Give(ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel - Inventory.InstanceReadonly.experience));
            }
        }

        Assert.Equal(8, Story.currentChapter);
        Assert.Equal([0, 1, 2, 3, 4, 5, 7], Enumerable.Range(0, 8).Where(GameSceneLanterns.Get()!.IsLit));
        var told = StoriesData.Instance!.chapters.SelectMany(chapter => new[] { chapter.opening!.beginScenario, chapter.finishScenario });
        Assert.Empty(told.Where(scene => !_seen.Contains(scene!)).Select(scene => scene!.assetName));
    }

    /// <summary>Clicks a quest in the journal, and checks that the game takes the player to where the next task is done.</summary>
    void GoThere(ClientQuestBehaviour quest)
    {
        Press(quest);
        var task = quest.progress!.GetFirstUncompletedStep()!;
        try
        {
            App.Until(() => IsThere(task) || TutorialSystem.active, 6);
            // If the player doesn't have the building yet, a tutorial shows it in the shop.
            _tutorialPlayer.PlayUntil(() => IsThere(task), most: 4);
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"{quest.data.assetName} leads to {Top}", failure);
        }
        App.Advance(1);
        Watch();
    }

    static bool IsThere(QuestStepProgress task)
    {
        var town = GameScenePlayerCity.Get()!;
        return task.step switch
        {
            CollectRecipeStep { anyItem: [var good, ..] } => ItemsMap.Instance.GetProductionBuilding(good.itemId, out _) is var building && Top switch
            {
                FactoryScreen screen => screen.Entity.Data == building && screen.Chosen.rewards.Any(reward => reward.item == good),
                AnimalsScreen screen => screen.Entity.Data == building,
                ShopScreen screen => screen.Offers.Any(offer => offer.PlayerData == building),
                _ => false,
            },
            OrderCompleteStep => Top is OrderBoardScreen,
            GenericTriggerStep { trigger: Quests.QuestTrigger.CargoportOrderCompleted } => Top is CargoportScreen,
            HaveCityBuildingsStep step => Top is BuildingPlanScreen screen && screen.Building == town.GetSlot(step.GetSlotId(task)),
            HaveAllCityBuildingsStep step => Top is BuildingPlanScreen { Building: CityBuildingBehaviour home }
                && step.slots.Any(slot => slot.sceneId == home.sceneId && !step.IsReached(slot)),
            UnlockDistrictStep step => Top is UnlockDistrictScreen screen && screen.District.Id == step.district,
            HaveCityDecoractionsStep => town.GetSlots<CityDecorationBehaviour>()
                .Any(decoration => !decoration.IsBuilt && decoration.ui.GetEntityTooltip<BuildDecorationTooltip>() != null),
            DevelopCityStep => TutorialBehaviour.Instance.Arrows.Count > 0,
            _ => false,
        };
    }

    /// <summary>Clicks the quest's button in the journal, which starts the quest or leads to its task.</summary>
    void Press(ClientQuestBehaviour quest)
    {
        OpenJournal();
        var line = ((StoryScreen)Top).Items.Single(item => item.Quest == quest);
        line.Object.GetAbove<ScrollView>()!.ScrollTo(line.Rect);
        App.Advance(.5f);
        App.Click(line.ShowButton.Rect);
    }

    void OpenJournal()
    {
        App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        App.Until(() => Top is StoryScreen { active: true });
        App.Advance(1);
    }

    /// <summary>Collects the rewards of all completed quests.</summary>
    void CollectAll()
    {
        OpenJournal();
        while (Top is StoryScreen journal && journal.Items.FirstOrDefault(item => item.CompleteButton.Object.Active) is { } done)
        {
            // The player can have completed a daily quest on an earlier day, so the test waits until the time of its completion changes.
            var quest = done.Quest!.data;
            var before = Running.completed[quest];
            App.Click(done.CompleteButton.Rect);
            App.Until(() => Running.completed[quest] != before);
            App.Advance(4);
        }
        App.Await(ScreenController.Instance.CloseAllScreens());
        Watch();
    }

    /// <summary>Handles everything that opens automatically, until nothing has opened for three seconds.</summary>
    void Watch()
    {
        int all = 0;
        for (int quiet = 0; quiet < 15; quiet++)
        {
            if (all++ == 300)
                Assert.Fail($"Something keeps opening automatically: {TutorialPlayer.Describe()}");
            App.Advance(.2f);
            if (Scenario.Active.Count > 0)
            {
                quiet = 0;
                App.Click(new Vector2(640, 600));
            }
            else if (TutorialSystem.active)
            {
                quiet = 0;
                _tutorialPlayer.Act();
            }
            else if (Top is not MainScreen)
            {
                quiet = 0;
                if (Top is { active: true, Locked: false })
                    Top.Close();
            }
            else if (MainScreen.Instance!.IsEditing)
            {
                // A tutorial has pointed at a building in the shop, and the click on it has started to place the building. Escape cancels the placement.
                quiet = 0;
                App.Press(Key.Escape);
            }
        }
    }
}
