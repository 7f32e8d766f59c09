using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests that scenarios end, can be skipped, and leave the game as it was.</summary>
public sealed class ScenarioTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The state of everything that scenarios change and must restore, such as the camera, the light and the visible characters.</summary>
    static object Borrowed
    {
        get
        {
            var world = WorldController.Instance!;
            var (camera, sun) = (world.CameraController, Engine.App.Graphics.Sun);
            return (Round(camera.Focus.X), Round(camera.Focus.Y), Round(camera.Size), sun.Color, sun.Sky, sun.Ground, Engine.App.Pointers.Gate,
                TutorialSystem.active, MainScreen.Instance!.state, world.Locked, ScreenController.Instance.Locked, string.Join(",", People(world).Order()));
        }
    }

    static int CarsInSight =>
        WorldController.Instance!.CurrentScene!.Object.AllBelow<TrafficBehaviour>()
            .ToArray()
            .Count(car => car is { Object.IsLive: true, state: not TrafficBehaviour.MoveState.Stopped });

    /// <summary>All scenarios outside expeditions, except those with objects of a tale. <see cref="TaleJourneyTests"/> plays the exceptions.</summary>
    static ScenarioData[] ScenesOfTheFarm =>
        [.. GameData.All<ScenarioData>().Where(scene =>
            ExpeditionData.FindMap(scene) is null && !scene.elements.OfType<EntityStepData>().Any(step => step.taleEntity != null))];

    [Fact]
    public void EachScenarioEndsInTimeAndLeavesTheGameUnchanged()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 40, people: 500, build: city => city.lastDistrict = 3);
        App.Advance(1);
        object before = Borrowed;
        foreach (var scene in ScenesOfTheFarm)
        {
            double start = Engine.App.Clock.ScaledNow;
            var picture = new LastView();
            var playing = Scenario.Start(scene, picture);
            while (!playing.IsCompleted)
            {
                // Leaves time to read the text, and clicks only while the scenario is running. A later click would open something on the farm.
                App.Advance(2);
                if (!playing.IsCompleted)
                    App.Click(new Vector2(640, 600));
            }
            App.Await(playing);
            Assert.True(Engine.App.Clock.ScaledNow - start < 40, scene.assetName);
            Assert.Equal((scene.assetName, "", ""), (scene.assetName, picture.Missing, picture.Unseen));
            App.Advance(1.5f);
            Assert.Equal((scene.assetName, before), (scene.assetName, Borrowed));
        }
    }

    /// <summary>Skips each scenario in the middle of a dialogue, a movement, a pause or a camera move, with the button or with Escape.</summary>
    [Fact]
    public void EachScenarioCanBeSkippedInAnyStep()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 40, people: 500, build: city => city.lastDistrict = 3);
        App.Advance(1);
        object before = Borrowed;
        var skipped = new HashSet<Type>();
        foreach (var scene in ScenesOfTheFarm)
        {
            // Chooses a kind of step that hasn't been interrupted yet, if there is one.
            var step = scene.elements.Where(TakesTime).OrderBy(step => skipped.Contains(step.GetType())).ThenByDescending(step => step.fileId).First();
            var playing = Scenario.Start(scene);
            GoTo(scene, step);
            // While the screen is locked, the scenario can't be skipped.
            App.Until(() => !ScreenController.Instance.Locked);
            if (skipped.Add(step.GetType()))
                App.Press(Key.Escape);
            else
                App.Click(App.Center(MainScreen.Instance!.Letterbox.SkipButton.Rect));
            App.Until(() => playing.IsCompleted, 3);
            App.Advance(1.5f);
            Assert.Equal((scene.assetName, before), (scene.assetName, Borrowed));
        }
        Assert.Equal(5, skipped.Count);
    }

    [Theory]
    [InlineData("harbourWakesBegin", typeof(MoveObjectStepData))]
    [InlineData("nightOfLightsEnd", typeof(ShowSceneMessageStepData))]
    [InlineData("starHillOpens", typeof(MoveCameraStepData))]
    public void RestartDuringAScenarioLeavesTheGameUnchanged(string name, Type what)
    {
        object before = Borrowed;
        var scene = GameData.All<ScenarioData>().Single(scene => scene.assetName == name);
        Scenario.Start(scene).Forget();
        GoTo(scene, scene.elements.Last(step => step.GetType() == what));
        Assert.NotEqual(before, Borrowed);
        // These scenarios wait for the end of the running one. After the restart, they must not start any more.
        foreach (var next in GameData.All<ScenarioData>().Where(next => next.letterbox && next.assetName != name).Take(2))
            Scenario.Start(next).Forget();
        Game.RestartLater(Duration.Zero);
        App.Advance(1);
        Assert.Equal(before, Borrowed);
        Assert.Empty(Scenario.Active);
    }

    /// <summary>The scenario starts automatically, so the player may still be clicking something else.</summary>
    [Fact]
    public void ScenarioWaitsForFlyingRewardsAndIgnoresEarlyClicks()
    {
        DropSystem.Drop([ItemStack.Money(5), ItemStack.Experience(1)], WorldController.Instance!.CameraController.WorldFocus);
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "darkSquareBegin")).Forget();
        App.Until(() => Scenario.IsLetterboxActive, 3);
        Assert.False(DropSystem.Active);
        App.Click(App.Center(MainScreen.Instance!.Letterbox.SkipButton.Rect));
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.True(Scenario.IsLetterboxActive);
        App.Press(Key.Escape);
        App.Until(() => !Scenario.IsLetterboxActive, 3);
    }

    [Fact]
    public void ClickContinuesWhenTheWholeTextIsVisible()
    {
        var scene = GameData.All<ScenarioData>().Single(scene => scene.assetName == "darkSquareBegin");
        Scenario.Start(scene).Forget();
        var line = scene.elements.OfType<ShowSceneMessageStepData>().First();
        App.Until(() => Scenario.Get(scene)!.GetStep(line) is { IsActive: true });
        App.Advance(3);
        App.Click(new Vector2(640, 600));
        App.Frames(3);
        Assert.False(Scenario.Get(scene)!.GetStep(line) is { IsActive: true });
    }

    [Fact]
    public void SpeechBubbleStaysAboveItsSpeakerAtTheWindowEdge()
    {
        App.Resize(1440, 1080);
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "darkSquareEnd")).Forget();
        App.Until(() => WorldController.Instance!.CurrentScene!.UI.Object.GetBelow<SceneBubble>() != null);
        App.Advance(1);
        var bubble = WorldController.Instance!.CurrentScene!.UI.Object.GetBelow<SceneBubble>()!;
        Assert.Equal(WorldController.Instance.WorldToScreenPos(bubble.Speaker.Object.WorldPosition).X, bubble.Rect.ScreenAt(.5f, 0).X, 1f);
    }

    [Fact]
    public void TrafficIsHiddenDuringAScenario()
    {
        App.Until(() => CarsInSight > 2);
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "darkSquareBegin")).Forget();
        App.Advance(2);
        Assert.Equal(0, CarsInSight);
        Game.SkipScene();
        Assert.True(CarsInSight > 2);
    }

    /// <summary>A dialogue shows the speaker and the previous one. A new dialogue shows only the speaker at first.</summary>
    [Fact]
    public void DialogueShowsTheSpeakerAndThePreviousOne()
    {
        var people = GlobalConfigs.Instance.characters;
        int[] seen = [0, 0, 0, 0];
        App.Await(TutorialSystem.Start(async () =>
        {
            for (int line = 0; line < seen.Length; line++)
            {
                var speaker = new[] { people.ted, people.lisa, people.meylin, people.lisa }[line];
                if (line == 3)
                    await 1f;
                await TutorialSteps.AnyTap()
                    .ShowText((LString)"Hello", speaker, type: TutorialTextType.QuestScenario)
                    .Timeout(.6f, abort: false)
                    .AddFinishCondition(() =>
                    {
                        seen[line] = TutorialBehaviour.Instance.Object.AllBelow<Kit.Figure>().ToArray().Length;
                        return false;
                    });
            }
        }));
        Assert.Equal([1, 2, 2, 1], seen);
    }

    /// <summary>This scenario also contains kinds of steps that no scenario in the game uses yet, such as a black screen and a picture.</summary>
    [Fact]
    public void UnusedKindsOfStepsWork()
    {
        var town = GameScenePlayerCity.Get()!;
        var (hall, home) = (town.GetSlot(GlobalConfigs.Instance.slots.cityHall), town.GetBuildings(0).First(building => building.slotData.IsLivingHouse));
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        SavedScenarioVar cloud = new() { name = "cloud" };
        ScenarioStepData[] steps =
        [
            new MoveCameraStepData { type = MoveCameraStepType.City, citySceneId = new() { citySlot = hall!.sceneId }, positions = new() { toSize = 0 } },
            new SetEntityActiveStepData { entityType = PlayAnimationStepData.EntityType.CitySlot, citySlot = hall.sceneId, active = false },
            new HighlightDistrictStepData { living = true },
            new SpawnPrefabStepData { prefab = new() { value = new() { guid = "rain" }, name = cloud.name }, positions = [new(-1, 2, 9)] },
            new RainStepData { savedObject = cloud, playRain = true },
            new WaitStepData { type = WaitStepType.AnyTap },
            new ShowBlackScreenStepData { message = GlobalKeys.Yes, duration = 2 },
            new WaitStepData { type = WaitStepType.ScreenClose },
            new ShowImageScreenStepData { image = new() { guid = "lisa" } },
            new SetEntityActiveStepData { entityType = PlayAnimationStepData.EntityType.CitySlot, citySlot = hall.sceneId },
        ];
        for (int i = 0; i < steps.Length; i++)
            (steps[i].fileId, steps[i].parents) = ((FileId)(i + 1), i == 0 ? [] : [steps[i - 1]]);
        var scene = new ScenarioData { elements = steps };
        scene.Init();
        Assert.All(steps, step => Assert.True(step.Validate(out string? error), error));

        var playing = Scenario.Start(scene);
        App.Until(() => Scenario.Get(scene)!.GetStep(steps[5])!.IsActive);
        Assert.Equal((hall.Object.WorldPosition, size), (camera.WorldFocus, camera.Size));
        Assert.Equal((false, true, true), (hall.Object.Active, home.View!.blink, Scenario.Get(scene)!.GetObject<RainEffect>(cloud)!.Active));
        App.Advance(.5f);
        App.Click(new Vector2(640, 600));
        App.Until(() => ScreenController.Instance.Peek() is Gui.Story.BlackScreen);
        App.Until(() => ScreenController.Instance.Peek() is Gui.Story.ImageScreen);
        App.Advance(1);
        App.Click(new Vector2(20, 700));
        App.Until(() => playing.IsCompleted);
        App.Await(playing);
        Assert.Equal((true, false), (hall.Object.Active, home.View.blink));
    }

    [Fact]
    public void SkippedScenarioClosesItsPicture()
    {
        object before = Borrowed;
        var scene = new ScenarioData { letterbox = true, elements = [new ShowImageScreenStepData { fileId = (FileId)1, image = new() { guid = "lisa" } }] };
        scene.Init();
        var playing = Scenario.Start(scene);
        App.Until(() => ScreenController.Instance is { Locked: false } screens && screens.Peek() is Gui.Story.ImageScreen { active: true });
        App.Press(Key.Escape);
        App.Until(() => playing.IsCompleted);
        App.Advance(1.5f);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());
        Assert.Equal(before, Borrowed);
    }

    /// <summary>The black screen is opened again while it is still open, which restarts the time until it closes.</summary>
    [Fact]
    public void BlackScreenClosesAfterBeingOpenedTwice()
    {
        for (int i = 0; i < 2; i++)
            App.Await(ScreenController.Screen<Gui.Story.BlackScreen>().Show());
        Game.GoTo(GameTime.time + Duration.Seconds(3));
        App.Until(() => ScreenController.Instance.Peek() is MainScreen, 5);
    }

    /// <summary>A step of the scenario uses an object that doesn't exist.</summary>
    [Fact]
    public void FailedScenarioLeavesTheGameUnchanged()
    {
        object before = Borrowed;
        var ted = new SpawnCharacterStepData
        {
            fileId = (FileId)1,
            character = new() { value = GlobalConfigs.Instance.characters.ted, name = "ted" },
            positions = [new(-1, 0, 9)]
        };
        var walk = new MoveCameraStepData { fileId = (FileId)2, positions = new() { positions = [new(-3, 0, 8)] }, parents = [ted] };
        var words = new ShowSceneMessageStepData
        {
            fileId = (FileId)3,
            character = new() { useSaved = true, name = "ted" },
            message = GlobalKeys.Yes,
            parents = [walk]
        };
        var wrong = new PlayAnimationStepData { fileId = (FileId)4, savedObject = new() { name = "nobody" }, animName = "wave", parents = [walk] };
        var scene = new ScenarioData { letterbox = true, elements = [ted, walk, words, wrong] };
        scene.Init();

        var playing = Scenario.Start(scene);
        Assert.Throws<LoggedErrorException>(() => App.Until(() => playing.IsCompleted));
        App.Until(() => playing.IsCompleted);
        App.Advance(1.5f);
        Assert.Equal(before, Borrowed);
    }

    /// <summary>The first step hides the city hall, and a later step fails. After that, the city hall must be visible again.</summary>
    [Fact]
    public void FailedPreviewLeavesTheWorldUnchanged()
    {
        object before = Borrowed;
        var hall = GameScenePlayerCity.Get()!.GetSlot(GlobalConfigs.Instance.slots.cityHall)!;
        var hide = new SetEntityActiveStepData
        {
            fileId = (FileId)1,
            entityType = PlayAnimationStepData.EntityType.CitySlot,
            citySlot = hall.sceneId,
            active = false
        };
        var walk = new MoveCameraStepData { fileId = (FileId)2, positions = new() { positions = [new(-3, 0, 8)] }, parents = [hide] };
        var wrong = new PlayAnimationStepData { fileId = (FileId)3, savedObject = new() { name = "nobody" }, animName = "wave", parents = [walk] };
        var scene = new ScenarioData { letterbox = true, elements = [hide, walk, wrong] };
        scene.Init();

        var playing = ScenarioPreview.Play(scene);
        App.Until(() => !hall.Object.Active);
        App.ExpectErrors(() => App.Until(() => playing.IsCompleted));
        App.Advance(1.5f);
        Assert.Equal(("Step 3: No object to animate", true, before), (App.Await(playing), hall.Object.Active, Borrowed));
    }

    [Fact]
    public void ConsolePlaysSingleStepsOfAScenario()
    {
        object before = Borrowed;
        GameDebug.CreateDebugEnvironment();
        App.Frames();
        App.ClickPanel("Console");
        App.ClickPanel("Scenes");
        App.ClickPanel("darkSquareEnd");
        App.ClickPanel("Try 7");
        App.Until(() => WorldController.Instance!.CurrentScene!.Object.GetBelow<LanternGlow>() != null);
        App.Until(() => ScreenController.Instance.Locked && Scenario.Active.Count == 0);
        // The preview of a step also shows the characters that earlier steps have created.
        App.ClickPanel("Try 12");
        App.Until(() => WorldController.Instance!.CurrentScene!.UI.Object.GetBelow<SceneBubble>() is { Shown: true });
        Assert.Contains("ted", People(WorldController.Instance!));
        App.Press(Key.Escape);
        App.Until(() => ScreenController.Instance.Locked && Scenario.Active.Count == 0);
        App.ClickPanel("Close");
        App.Advance(1.5f);
        Assert.Equal(before, Borrowed);
    }

    /// <summary>The console shows an arrow at the feed mill. Each click moves the arrow to another side of the mill.</summary>
    [Fact]
    public void ConsoleShowsTutorialArrows()
    {
        GameDebug.CreateDebugEnvironment();
        App.Frames();
        App.ClickPanel("Console");
        App.ClickPanel("Arrows");
        foreach (string side in (string[])["Pivot.center", "Pivot.middleTop", "Pivot.topLeft"])
        {
            App.Until(() =>
                TutorialBehaviour.Instance is { Arrows: [{ Target: { } target }], WaitsForAnyTap: true } && target.Get<ManufactureEntityBehaviour>() != null);
            App.Advance(1);
            Assert.Contains(side, TutorialBehaviour.Instance.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
            App.Click(new Vector2(200, 300));
        }
        TutorialSystem.Skip();
        App.Until(() => !TutorialSystem.active);
    }

    /// <summary>Boats, planes and animals must not move backwards.</summary>
    [Fact]
    public void MovingObjectsFaceTheirDirection()
    {
        SavedScenarioVar boat = new() { name = "boat" };
        var scene = new ScenarioData
        {
            elements =
            [
                new MoveObjectStepData
                {
                    fileId = (FileId)1,
                    entity = new() { value = new() { guid = "boat" }, name = boat.name },
                    positions = [new(-10, 0, 12), new(-14, 0, 12)],
                    speed = 1
                }
            ]
        };
        scene.Init();
        var playing = Scenario.Start(scene);
        App.Until(() => Scenario.Get(scene)?.GetObject(boat) != null);
        App.Advance(1);
        // A model's front is opposite to its Forward direction, so the boat's Forward is opposite to its movement.
        Assert.InRange(Vector3.Dot(Scenario.Get(scene)!.GetObject(boat)!.Forward, Vector3.UnitX), .99f, 1.01f);
        App.Await(playing);
    }

    /// <summary>The preview must first create the plane. The step that does so comes before the tested one, although its <c>fileId</c> is higher.</summary>
    [Fact]
    public void PreviewOfAStepIncludesTheObjectsThatItNeeds()
    {
        var flight = GameData.All<ScenarioData>().Single(scene => scene.assetName == "roadUphillBegin").elements.OfType<MoveObjectStepData>().Single();
        Assert.Null(App.Await(ScenarioPreview.Play(flight)));
    }

    [Fact]
    public void ObjectsThatLoadAfterAScenarioDontAppear()
    {
        var stage = WorldController.Instance!.CurrentScene!.Object;
        int before = stage.Children.Count;
        var chest = new SpawnPrefabStepData { fileId = (FileId)1, prefab = new() { value = new() { guid = "seaChest" } }, positions = [new(-1, 0, 9)] };
        var wrong = new PlayAnimationStepData { fileId = (FileId)2, savedObject = new() { name = "nobody" }, animName = "wave" };
        var scene = new ScenarioData { elements = [chest, wrong] };
        scene.Init();

        var playing = Scenario.Start(scene);
        Assert.Throws<LoggedErrorException>(() => App.Frames());
        Assert.True(playing.IsCompletedSuccessfully);
        App.Advance(1);
        Assert.Equal(before, stage.Children.Count);
    }

    static bool TakesTime(ScenarioStepData step) =>
        step is ShowSceneMessageStepData or MoveCharacterStepData or MoveObjectStepData or MoveCameraStepData or WaitStepData;

    /// <summary>Clicks through a scenario until this step is running.</summary>
    void GoTo(ScenarioData scene, ScenarioStepData step)
    {
        while (Scenario.Get(scene)!.GetStep(step) is not { IsActive: true })
        {
            App.Advance(.3f);
            if (Scenario.Get(scene)!.GetStep(step) is { State: ScenarioStepState.NotStarted })
                App.Click(new Vector2(640, 600));
        }
        App.Advance(.2f);
    }

    static float Round(float value) => MathF.Round(value, 2);

    /// <summary>Returns the names of all characters that the player sees.</summary>
    static IEnumerable<string> People(WorldController world) =>
        from person in world.CurrentScene!.Object.AllBelow<CharacterBehaviour>().ToArray()
        where person.View.Alive() is { Object.IsLive: true }
        select person.data.assetName;

    /// <summary>Checks that speech bubbles cover no faces, and that the cat and the lit lanterns are in view at the end of a scenario.</summary>
    sealed class LastView : IScenarioObserver
    {
        public string Missing { get; private set; } = "";

        /// <summary>The names of characters whose faces were behind a speech bubble.</summary>
        public string Unseen { get; private set; } = "";

        public void OnStartStep(ScenarioStep step) { }

        public void OnCompleteStep(ScenarioStep step)
        {
            var scene = Scenario.Active.Select(Scenario.Get).Single()!;
            var world = WorldController.Instance!;
            var bubbles = world.CurrentScene!.UI.Object.AllBelow<SceneBubble>().ToArray();
            foreach (var person in world.CurrentScene!.Object.AllBelow<CharacterBehaviour>().ToArray()
                .Where(person => step is ShowSceneMessageStep && scene.HasCharacter(person.data) && person.View is { Object.IsLive: true }))
                if (bubbles.Any(bubble => bubble.Shown && bubble.Area.Contains(
                    world.WorldToScreenPos(person.Object.WorldPosition + .9f * person.Bounds.Max.Y * person.Object.Scale.Y * Vector3.UnitY))))
                    Unseen += $"{person.data.assetName} ";
            var names = scene.Data.Nodes.OfType<IScenarioVarHolder>().SelectMany(node => node.ScenarioVars).Select(thing => thing.name).Distinct();
            Missing = string.Join(", ", names.Where(name => name == "zazoza" || name.StartsWith("light", StringComparison.Ordinal))
                .Where(name => scene.GetObject(new SavedScenarioVar { name = name }) is { } thing && !IsInSight(thing)));
        }

        public void OnScenarioStart() { }

        public void OnScenarioFinish() { }

        static bool IsInSight(SceneObject thing)
        {
            var world = WorldController.Instance!;
            var position = world.WorldToScreenPos(thing.Get<CharacterBehaviour>()?.Bounds.Center + thing.WorldPosition ?? thing.WorldPosition);
            return position is { X: > 0 and < 1280, Y: > 72 and < 648 }
                && !world.CurrentScene!.UI.Object.AllBelow<SceneBubble>().ToArray().Any(bubble => bubble.Shown && bubble.Area.Contains(position));
        }
    }
}
