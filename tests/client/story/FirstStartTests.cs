using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Whoever does what they are shown gets from an empty farm to the first order.</summary>
public sealed class FirstStartTests() : GameTests(new(tutorials: true))
{
    [Fact]
    public void ANewPlayerBakesAndDelivers()
    {
        new Pupil(App).PlayUntil(IsDone);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
    }

    /// <summary>They needn't take the tool where the hand does, nor leave the shop sideways.</summary>
    [Fact]
    public void ASweepOverTheFieldsSowsThemAndADragDownTakesTheBakery()
    {
        var pupil = new Pupil(App);
        pupil.PlayUntil(() => TutorialSystem.currentStep is { trackLabel: "Plant wheat" });
        App.Advance(1);
        FarmEntityBehaviour[] fields = [.. GameScenePlayerMap.Get()!.PlayerEntities.OfType<FarmEntityBehaviour>()];
        App.Drag(10, [.. fields.Select(field => WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition))]);
        App.Until(() => fields.All(field => !field.Recipes!.IsEmpty), 3);

        pupil.PlayUntil(() => Top is ShopScreen { active: true });
        App.Advance(1);
        var card = App.Center(((ShopScreen)Top).Offers.First().Rect);
        App.Drag(10, card, card + new Vector2(20, -100), card + new Vector2(60, -240));
        App.Until(() => MainScreen.Instance!.EditTool.PlayerEntity != null, 3);
        App.Advance(1);
        Assert.False(MainScreen.Instance!.EditTool.CancelButton.Interactable);
    }

    /// <summary>In each step they click beside what is shown, lose the connection, close the game, and change the language and the size of the window.</summary>
    [Fact]
    public void WhoeverDoesAllKindsOfThingsMeanwhileGetsThereToo()
    {
        var random = new Random(1);
        var left = new HashSet<string>();
        int waits = 0;
        var pupil = new Pupil(App)
        {
            Looks = () =>
            {
                // They leave no lesson: who builds no bakery isn't shown how to bake.
                bool canSkip = TutorialBehaviour.Instance.CanSkip;
                TutorialBehaviour.Instance.CanSkip = false;
                App.Frames();
                for (int i = 0; i < 3; i++)
                    App.Click(new Vector2(random.Next(1, 900), random.Next(1, 560)));
                TutorialBehaviour.Instance.CanSkip = canSkip;
                string step = Pupil.Describe();
                if (left.Add(step + " online"))
                {
                    App.Await(Connection.Reconnect());
                    Locale.SetLocale(GlobalConfigs.Instance.locales[left.Count / 2 % 2]);
                }
                else if (left.Add(step))
                {
                    Game.RestartLater(Duration.Zero);
                    App.Resize(random.Next(960, 1500), random.Next(640, 900));
                }
            },
            // Since the game was closed, its clock stands still.
            Waits = () =>
            {
                if (++waits % 10 == 0)
                    Game.RestartLater(Duration.Seconds(20));
            },
        };
        pupil.PlayUntil(IsDone, most: 300);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
        Assert.All(TutorialData.Instance.rewards, reward => Assert.False(Tutorial.InstanceReadonly.InProgress(reward.id)));
    }

    static bool IsDone() => FirstStartTutorial.Completed && !TutorialSystem.active;
}
