using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials of a new player, from the privacy consent to the first order.</summary>
public sealed class FirstStartTests() : GameTests(new(tutorials: true))
{
    [Fact]
    public void NewPlayerBakesAndCompletesAnOrder()
    {
        new TutorialPlayer(App).PlayUntil(IsDone);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
    }

    /// <summary>The game restarts in the frame in which the player clicks away the first text. The privacy consent must still appear.</summary>
    [Fact]
    public void ConsentAppearsAfterARestartAtTheFirstText()
    {
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(1);
        // Nothing special is at this position: the text waits for a click anywhere.
        App.Click(new Vector2(200, 300));
        App.Await(Initialization.RestartGame());
        new TutorialPlayer(App).PlayUntil(() => Top is GDPRScreen, most: 10);
    }

    /// <summary>The tutorial shows a drag that begins at the seeds. The player begins at the first field instead.</summary>
    [Fact]
    public void SweepFromFieldToFieldSowsAllOfThem()
    {
        new TutorialPlayer(App).PlayUntil(() => CurrentStep.IsSowing);
        App.Advance(1);
        FarmEntityBehaviour[] fields = [.. GameScenePlayerMap.Get()!.PlayerEntities.OfType<FarmEntityBehaviour>()];
        App.Drag(10, [.. fields.Select(field => WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition))]);
        App.Until(() => fields.All(field => !field.Recipes!.IsEmpty), 3);
    }

    /// <summary>The tutorial shows a drag to the side. Usually, a drag down scrolls the shop, but during the tutorial it must take the bakery, too.</summary>
    [Fact]
    public void DragDownTakesTheBakeryOutOfTheShop()
    {
        new TutorialPlayer(App).PlayUntil(() => Top is ShopScreen { active: true });
        App.Advance(1);
        var card = App.Center(((ShopScreen)Top).Offers.First().Rect);
        App.Drag(10, card, card + new Vector2(20, -100), card + new Vector2(60, -240));
        App.Until(() => MainScreen.Instance!.EditTool.PlayerEntity != null, 3);
        App.Advance(1);
        // The tutorial can't continue without the bakery, so the player must place it.
        Assert.False(MainScreen.Instance!.EditTool.CancelButton.Interactable);
    }

    /// <summary>During the tutorials, the player clicks elsewhere, loses the connection, restarts, changes the language and resizes the window.</summary>
    [Fact]
    public void FirstTutorialsCompleteDespiteDisturbances()
    {
        var random = new Random(1);
        // The steps in which the connection was lost, and those in which the game has restarted after that.
        HashSet<string> reconnected = [], restarted = [];
        int waits = 0;
        new TutorialPlayer(App) { BeforeAction = Disturb, OnIdle = MoveClock }.PlayUntil(IsDone, most: 300);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
        // Players get the reward of a tutorial when it is completed, so none may be stuck in the middle.
        Assert.All(TutorialData.Instance.rewards, reward => Assert.False(Tutorial.InstanceReadonly.InProgress(reward.id)));

        // Before the first action in a step, the connection is lost. Before the second one, the game restarts.
        void Disturb()
        {
            ClickElsewhere(random);
            string step = TutorialPlayer.Describe();
            if (reconnected.Add(step))
            {
                App.Await(Connection.Reconnect());
                // Switches between the two languages of the game.
                Locale.SetLocale(GlobalConfigs.Instance.locales[reconnected.Count % 2]);
            }
            else if (restarted.Add(step))
            {
                Game.RestartLater(Duration.Zero);
                App.Resize(random.Next(960, 1500), random.Next(640, 900));
            }
        }

        // The player has nothing to do during animations, and while the bakery is being built. Its construction takes less than 20 seconds, but the restarts
        // above have stopped the game's clock. Another restart moves it on, but only at every tenth wait, because restarts also interrupt animations.
        void MoveClock()
        {
            if (++waits % 10 == 0)
                Game.RestartLater(Duration.Seconds(20));
        }
    }

    /// <summary>Clicks three random positions, which are in the window at each of its sizes.</summary>
    void ClickElsewhere(Random random)
    {
        // Hides the skip button, so that no click hits it. Later tutorials need what the player does in this one, such as building the bakery.
        bool canSkip = TutorialBehaviour.Instance.CanSkip;
        TutorialBehaviour.Instance.CanSkip = false;
        App.Frames();
        for (int i = 0; i < 3; i++)
            App.Click(new Vector2(random.Next(1, 900), random.Next(1, 560)));
        TutorialBehaviour.Instance.CanSkip = canSkip;
    }

    static bool IsDone() => FirstStartTutorial.Completed && !TutorialSystem.active;
}
