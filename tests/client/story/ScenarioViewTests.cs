namespace Corvane.Client.Tests;

/// <summary>Tests what the player sees during a scenario: speakers, their speech bubbles, and moving objects.</summary>
public sealed class ScenarioViewTests() : GameTests(new(frameTime: .1f))
{
    static GameScene Scene => WorldController.Instance!.CurrentScene!;

    static int VisibleCarCount =>
        Scene.Object.AllBelow<TrafficBehaviour>().ToArray().Count(car => car is { Object.IsLive: true, state: not TrafficBehaviour.MoveState.Stopped });

    [Fact]
    public void SpeechBubbleStaysAboveItsSpeakerAtTheWindowEdge()
    {
        App.Resize(1440, 1080);
        Scenario.Start(TestScenarios.Find("darkSquareEnd")).Forget();
        App.Until(() => Scene.UI.Object.GetBelow<SceneBubble>() != null);
        App.Advance(1);
        var bubble = Scene.UI.Object.GetBelow<SceneBubble>()!;
        float speakerX = WorldController.Instance!.WorldToScreenPos(bubble.Speaker.Object.WorldPosition).X;
        Assert.Equal(speakerX, bubble.Rect.ScreenAt(.5f, 0).X, 1f);
    }

    [Fact]
    public void TrafficIsHiddenDuringAScenario()
    {
        App.Until(() => VisibleCarCount > 2);
        Scenario.Start(TestScenarios.Find("darkSquareBegin")).Forget();
        App.Advance(2);
        Assert.Equal(0, VisibleCarCount);
        Game.SkipScene();
        Assert.True(VisibleCarCount > 2);
    }

    /// <summary>A dialogue shows the speaker and the previous one. A new dialogue shows only the speaker at first.</summary>
    [Fact]
    public void DialogueShowsTheSpeakerAndThePreviousOne()
    {
        var people = GlobalConfigs.Instance.characters;
        List<int> figureCounts = [];
        App.Await(TutorialSystem.Start(async () =>
        {
            await Say(people.ted);
            await Say(people.lisa);
            await Say(people.meylin);
            // The pause ends the dialogue.
            await 1f;
            await Say(people.lisa);
        }));
        Assert.Equal([1, 2, 2, 1], figureCounts);

        async Task Say(CharacterData speaker)
        {
            int visibleFigures = 0;
            await TutorialSteps.AnyTap()
                .ShowText((LString)"Hello", speaker, type: TutorialTextType.QuestScenario)
                .Timeout(.6f, abort: false)
                .AddFinishCondition(() =>
                {
                    visibleFigures = TutorialBehaviour.Instance.Object.AllBelow<Kit.Figure>().ToArray().Length;
                    return false;
                });
            figureCounts.Add(visibleFigures);
        }
    }

    /// <summary>Boats, planes and animals must not move backwards.</summary>
    [Fact]
    public void MovingObjectsFaceTheirDirection()
    {
        SavedScenarioVar boat = new() { name = "boat" };
        var scenario = TestScenarios.Create(letterbox: false, new MoveObjectStepData
        {
            entity = new() { value = new() { guid = "boat" }, name = boat.name },
            positions = [new(-10, 0, 12), new(-14, 0, 12)],
            speed = 1
        });
        var playing = Scenario.Start(scenario);
        App.Until(() => Scenario.Get(scenario)?.GetObject(boat) != null);
        App.Advance(1);
        // A model's front is opposite to its Forward direction, so the boat's Forward is opposite to its movement.
        Assert.InRange(Vector3.Dot(Scenario.Get(scenario)!.GetObject(boat)!.Forward, Vector3.UnitX), .99f, 1.01f);
        App.Await(playing);
    }
}
