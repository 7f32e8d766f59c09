using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays both tales with real clicks, from the first scenario to the last page.</summary>
public sealed class TaleJourneyTests() : GameTests(new(frameTime: .1f, tales: true))
{
    static readonly TutorialId[] Tutorials =
    [
        TutorialId.TalesOpenTutorial, TutorialId.TalesTipTutorial, TutorialId.TalesTimepress, TutorialId.TalesTimepressAward,
        TutorialId.TalesChoice, TutorialId.TalesGoodChoice,
    ];

    static TaleData River => GlobalConfigs.Instance.tales.shallowWater!;
    static TaleData Notes => GlobalConfigs.Instance.tales.labStory!;
    static Tales Told => Tales.InstanceReadonly;
    static bool IsQuiet => Top is MainScreen && GameSceneTales.Get() is { HasActiveScenario: false };
    static TerrainType Land => TerrainWorldComponent.Get()!.states.Single(state => state.container!.Active).type;

    /// <summary>In the first tale, the player answers every question with "yes" and is away for a month. In the second tale, the answers are "no".</summary>
    [Fact]
    public void BothTalesCanBePlayedToTheirEnd()
    {
        new ForgetTales().Run();
        Assert.Equal(TerrainType.Default, Land);
        Game.RestartLater(Duration.Zero, people: 300, build: city => city.lastDistrict = 3);
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 19;
            wallet.items[River.costItem!.itemId] = 200;
            foreach (var item in GameData.All<ItemData>().Where(item => item.category == ItemData.Category.Goods))
                wallet.items[item.itemId] = 30;
        }, build: city => city.slots[GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "academy").sceneId]!.BuildInitial(1));
        PlayUntil(() => Told.progress is { CompletedCount: > 2 } && IsQuiet, says: true);
        Assert.Equal(TerrainType.ShallowWater, Land);

        int letters = GameSceneTales.Get()!.CurrentRewardAmount;
        Game.RestartLater(Duration.Days(30));
        Assert.Equal((River, TerrainType.ShallowWater), (GameSceneTales.Get()!.ActiveTale, Land));
        Assert.True(GameSceneTales.Get()!.CurrentRewardAmount >= letters);

        PlayUntil(() => Told.IsComplete(River) && IsQuiet, says: true);
        Assert.Equal(
            (TerrainType.Default, 1),
            (Land, Inventory.InstanceReadonly.Count(ItemStack.CitySlotSkin(GameData.All<CitySlotSkinData>().Single(skin => skin.name == "shipLamplight"), 1))));

        PlayUntil(() => Told.IsComplete(Notes) && IsQuiet, says: false);
        Assert.Equal((null, 0), (GameSceneTales.Get()!.ActiveTale, Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(Notes.rewardItem!, 1))));
        Assert.All(Tutorials, id => Assert.Equal(TutorialState.Completed, Modules.Tutorial.InstanceReadonly.GetState(id)));
    }

    /// <summary>Plays the current tale until a condition is true.</summary>
    /// <param name="reached">The condition.</param>
    /// <param name="says">The player's answer to questions.</param>
    void PlayUntil(Func<bool> reached, bool says)
    {
        var player = new TutorialPlayer(App) { OnIdle = () => { } };
        int quiet = 0;
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < 400, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(.5f);
            // A chest can appear while a tutorial is ending. GoOn then opens it, because the tutorial doesn't ask for that click.
            bool isLed = (Scenario.Active.Count > 0 || TutorialSystem.active) && Top is not ChestScreen;
            // Waits a moment before the next click, because a tutorial can start shortly after a screen has opened.
            quiet = isLed || ScreenController.Instance.IsBusy ? 0 : quiet + 1;
            if (isLed)
                player.Act();
            else if (quiet > 1)
                GoOn(says);
        }
    }

    void GoOn(bool says)
    {
        switch (Top)
        {
            case MainScreen main when main.Part<TaleButton>().IsShown && GameSceneTales.Get() is { HasActiveScenario: false }:
                App.Click(main.Part<TaleButton>().Target);
                break;
            case TaleChoiceScreen { yesButton.Object.IsLive: true } choice:
                App.Click((says ? choice.yesButton : choice.cancelButton).Rect);
                break;
            case TaleCompleteScreen end:
                App.Click(end.DoneButton.Rect);
                break;
            case MessageBoxPopup:
                // Confirms the answer "no" with the first button. The second, green one would return to the question.
                App.Click(Top.Object.GetBelow<Kit.BlockButton>()!.Rect);
                break;
            case TaleEndScreen:
                Kit.BlockButton? yes = null;
                foreach (var button in Top.Object.AllBelow<Kit.BlockButton>())
                    yes = button;
                App.Click(yes!.Rect);
                break;
            case TaleScreen { OpenAnimationsDone.IsCompleted: false }:
                // Waits until the rewards of the last action have arrived.
                break;
            case TaleScreen book:
                ClickCard(book);
                break;
            case ChestScreen or AwardsScreen or AwardSkinScreen:
                App.Click(new Vector2(640, 600));
                break;
            case not (MainScreen or BlackScreen or TaleChoiceScreen):
                Top.Close();
                break;
        }
    }

    void ClickCard(TaleScreen book)
    {
        foreach (var card in book.Cards)
            if (card.State is TimepressActionViewState { startButton.Object.IsLive: true } timed)
            {
                App.Click(timed.startButton.Rect);
                return;
            }
            else if (card.State.completeButton.Object.IsLive)
            {
                App.Click(card.State.completeButton.Rect);
                return;
            }
        book.Close();
    }

    /// <summary>Marks the tutorials about tales as not completed.</summary>
    sealed class ForgetTales : Module<Modules.Tutorial>.Request
    {
        protected override void Process(Modules.Tutorial module)
        {
            foreach (var id in Tutorials)
                module.SetState(id, TutorialState.Seen);
        }
    }
}
