using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the journal with its list of quests, and the button that opens it.</summary>
public sealed class JournalTests : GameTests
{
    static SceneObject JournalButton => MainScreen.Instance!.Part<JournalButton>().Object;

    /// <summary>The number of new quests on the journal's button, or null if it shows none.</summary>
    static string? NewQuestCount => JournalButton.GetBelow<Badge>()?.Text;

    /// <summary>Whether the journal's button shows that a quest can be completed.</summary>
    static bool ShowsCompletedQuest => JournalButton.GetBelow<NotifyMark>() != null;

    [Fact]
    public void JournalLeadsToTheBuildingOfAQuest()
    {
        Game.RestartWithJournal();
        App.Frames(2);
        Assert.Equal($"{QuestSystem.GetUnseenCount()}", NewQuestCount);
        Assert.False(ShowsCompletedQuest);

        App.OpenJournal();
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => label.Text == "You'll get more tasks at level 7.");
        App.Click(App.FindInJournal("lilyMovesIn").ShowButton.Rect);
        WaitFor<CityBuildingScreen>();

        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Frames(2);
        Assert.Null(NewQuestCount);
        Assert.False(ShowsCompletedQuest);
    }

    /// <summary>Completed quests are at the top, and each click collects the rewards of one of them.</summary>
    [Fact]
    public void JournalGivesTheRewardsOfCompletedQuests()
    {
        string[] completed = ["firstLoaves", "neighbourOrders"];
        Game.RestartWithJournal();
        App.CompleteTasks(completed);
        App.Frames(2);
        Assert.Null(NewQuestCount);
        Assert.True(ShowsCompletedQuest);

        App.OpenJournal();
        int money = Inventory.InstanceReadonly.money;
        StoryItemView[] entries = [.. ((StoryScreen)Top).Items.Take(completed.Length)];
        Assert.Equal(completed.Order(), entries.Select(entry => entry.Quest!.data.assetName).Order());
        // Finds both buttons first, because the entries move after the first click.
        Vector2[] buttons = [.. entries.Select(entry => App.Center(entry.CompleteButton.Rect))];
        foreach (var button in buttons)
        {
            App.Click(button);
            App.Advance(.4f);
        }
        App.Until(() => Inventory.InstanceReadonly.money == money + completed.Sum(JournalSteps.GetCoins));
        App.Advance(4);
        Assert.DoesNotContain(((StoryScreen)Top).Items, entry => completed.Contains(entry.Quest!.data.assetName));
    }

    [Fact]
    public void NewLevelBringsNewTasksWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        App.Until(() => Top is LevelUpScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.Contains(QuestsData.Instance.Quests.OfType<StoryQuestData>(), quest => quest.minlevel == 7 && QuestSystem.Running(quest));
    }

    /// <summary>Quests and orders show the experience that they give. At the highest level, the player can't use experience any more.</summary>
    /// <param name="level">The player's level. 40 is the highest.</param>
    /// <param name="isShown">Whether the journal and the order board show experience.</param>
    [Theory]
    [InlineData(39, true), InlineData(40, false)]
    public void ExperienceIsShownOnlyBelowTheHighestLevel(int level, bool isShown)
    {
        Game.RestartWithJournal();
        Inventory.InstanceReadonly.level = level;
        App.OpenJournal();
        Assert.Equal(isShown, ShowsExperience(App.FindInJournal("dailyBasket")));
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        Assert.Equal(isShown, ShowsExperience(((OrderBoardScreen)Top).Details));

        static bool ShowsExperience(Component card) =>
            card.Object.AllBelow<ItemStackView>().ToArray().Any(view => view.Object.IsLive && view.Data.stackType == StackType.Experience);
    }
}
