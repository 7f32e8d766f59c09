using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that a tutorial lets the player do only what it asks for, and that the player can always do that.</summary>
public sealed class TutorialTests : GameTests
{
    static MainScreen Main => MainScreen.Instance!;
    static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    [Fact]
    public void OnlyTheTargetOfAStepAcceptsClicks()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        App.Advance(.5f);

        App.Click(WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition));
        App.Click(Main.RoadBuildingButton.Rect.ScreenAt(.5f, .5f));
        App.Advance(1);
        Assert.True(TutorialSystem.active);
        Assert.True(IsMainScreen && Main.InState(MainScreen.StateType.Default));

        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        Assert.Equal(TutorialSystem.Result.Finished, App.Await(result));
        App.Advance(1);
        Assert.IsType<ShopScreen>(ScreenController.Instance.Peek());
    }

    /// <summary>A screen opens just as a tutorial starts. If it stayed open, the player could neither close it nor continue the tutorial.</summary>
    [Fact]
    public void ScreenOpenedJustBeforeATutorialClosesAgain()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        var opening = ScreenController.Screen<OrderBoardScreen>().Show();
        App.Await(opening);
        App.Until(() => IsMainScreen);
        App.Advance(.5f);
        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        Assert.Equal(TutorialSystem.Result.Finished, App.Await(result));
    }

    /// <summary>An event has ended and reset its running tutorial. A request to complete the tutorial would be refused, and the game would restart.</summary>
    [Fact]
    public void TutorialThatWasResetJustEnds()
    {
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventIntro }.WaitForServerApprove());
        TutorialSystem.Start(TutorialId.BlastEventIntro, async () => await TutorialSteps.AnyTap()).Forget();
        App.Advance(.5f);
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventIntro }.WaitForServerApprove());
        App.Click(new Vector2(200, 300));
        App.Until(() => !TutorialSystem.active);
        App.Advance(1);
        Assert.Equal(TutorialState.Seen, Tutorial.InstanceReadonly.GetState(TutorialId.BlastEventIntro));
    }

    /// <summary>When the server is back, it must know that the tutorial has started.</summary>
    [Fact]
    public void TutorialCanStartWhileTheConnectionIsLost()
    {
        App.Await(new ForgetTutorial { id = TutorialId.FeedMill }.WaitForServerApprove());
        Connection.Reconnect().Forget();
        App.Until(() => Connection.Current!.CurrentState != GameConnection.State.Ready);
        TutorialSystem.Start(TutorialId.FeedMill, async () => await TutorialSteps.AnyTap()).Forget();
        App.Until(() => Connection.Current!.CurrentState == GameConnection.State.Ready && Connection.Current.RequestsCount == 0);
        Assert.True(Tutorial.InstanceReadonly.InProgress(TutorialId.FeedMill));
    }

    /// <summary>The server can't save the farm, so a message box offers a restart. A tutorial that starts in the meantime must end with the restart.</summary>
    [Fact]
    public void TutorialCanStartWhileTheFarmCantBeSaved()
    {
        App.Await(new ForgetTutorial { id = TutorialId.FeedMill }.WaitForServerApprove());
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        Game.WaitForQuestion();
        TutorialSystem.Start(TutorialId.FeedMill, async () => await TutorialSteps.AnyTap()).Forget();
        Game.TryAgain(() => Directory.Delete(obstacle));
        Assert.False(TutorialSystem.active);
    }

    /// <summary>A click continues the tutorial even while the text is still appearing, but a double click must not skip the next text.</summary>
    [Fact]
    public void OneClickContinuesATutorialText()
    {
        int said = 0;
        var result = TutorialSystem.Start(async () =>
        {
            for (; said < 3; said++)
                await TutorialSteps.AnyTap().ShowText((LString)"It takes a while until all of this can be read.", GlobalConfigs.Instance.characters.ted);
        });
        App.Advance(.5f);
        App.Click(new Vector2(200, 300));
        App.Frames(4);
        App.Click(new Vector2(200, 300));
        App.Advance(.5f);
        Assert.Equal(1, said);
        App.Click(new Vector2(200, 300));
        App.Advance(.5f);
        Assert.Equal(2, said);
        App.Click(new Vector2(200, 300));
        App.Await(result);
    }

    /// <summary>The panel itself doesn't react to clicks, but in a narrow window it fills most of the screen.</summary>
    [Fact]
    public void ClickOnAnAllowedPanelContinuesATutorialText()
    {
        var awards = App.Await(ScreenController.Screen<AwardsScreen>().Show(new[] { ItemStack.Money(5) }));
        var result = TutorialSystem.Start(async () => await TutorialSteps.AnyTap(allow: true).AllowUIObject(awards, addArrow: false));
        App.Advance(1);
        App.Click(awards.CollectButton.Rect.ScreenAt(-.5f, 1.5f));
        App.Await(result);
    }

    /// <summary>While the camera moves, the darkness around the highlighted objects must not change.</summary>
    [Fact]
    public void ScreenStaysDarkBetweenTwoSteps()
    {
        var ted = GlobalConfigs.Instance.characters.ted;
        var hall = GameScenePlayerCity.Get()!.GetSlot(GlobalConfigs.Instance.slots.cityHall)!;
        var camera = WorldController.Instance!.CameraController;
        _ = TutorialSystem.Start(async () =>
        {
            await TutorialSteps.AnyTap().ShowText((LString)"Look here.", ted);
            await TutorialHelpers.MoveToCharacter(ted, hall);
            await TutorialSteps.AnyTap().ShowText((LString)"And there.", ted);
        });
        App.Advance(1);
        var veil = TutorialBehaviour.Instance.Object.GetBelow<Spotlight>()!;
        float strength = veil.Strength;
        Assert.NotEqual(0, strength);
        App.Click(new Vector2(200, 300));
        App.Until(() => camera.IsMoving);
        while (camera.IsMoving)
        {
            App.Frames();
            Assert.Equal(strength, veil.Strength);
        }
    }

    /// <summary>The player moves a field during a tutorial. A click on the land moves the field there, a click that just misses a button must not.</summary>
    [Fact]
    public void ClickBesideAnEditButtonMovesNothing()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        _ = TutorialSystem.Start(async () => await TutorialSteps.Condition(() => false).UnlockDrag());
        field.LongTap();
        App.Advance(1);
        var position = field.position;
        App.Click(Main.EditTool.CancelButton.Rect.ScreenAt(-.15f, .5f));
        App.Advance(.5f);
        Assert.Equal(position, field.position);
        App.Click(new Vector2(200, 400));
        App.Advance(.5f);
        Assert.NotEqual(position, field.position);
    }

    /// <summary>The player can always quit, even if the tutorial has locked everything else.</summary>
    [Fact]
    public void EscapeAsksWhetherToQuit()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        App.Advance(.5f);
        App.Press(Key.Escape);
        App.Until(() => MobileNative.IsAsking);
        var question = Engine.App.Scenes.Persistent.Get<NativeDialog>()!;
        // The player chooses not to quit, so the tutorial continues.
        App.Click(question.Buttons[^1].Rect);
        App.Frames(2);
        Assert.True(TutorialSystem.active && !MobileNative.IsAsking);
        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        App.Await(result);
    }

    /// <summary>Another message box replaces the question whether to quit, and the player closes it. The next press of Escape must ask again.</summary>
    [Fact]
    public void EscapeAsksAgainAfterAnotherMessageBox()
    {
        App.Press(Key.Escape);
        App.Until(() => MobileNative.IsAsking);
        MobileNative.Alert("Oh", "Something else", "OK", done: null);
        App.Until(() => Engine.App.Scenes.Persistent.Get<NativeDialog>() is { Buttons.Count: 1 });
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[0].Rect);
        App.Until(() => !MobileNative.IsAsking);
        App.Press(Key.Escape);
        App.Until(() => MobileNative.IsAsking, 2);
    }

    /// <summary>A click on the skip button shows the HUD again. A double click must not also press a button of the HUD.</summary>
    [Fact]
    public void SkipButtonCoversNoButtonOfTheHud()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        var result = TutorialSystem.Start(async () => await TutorialSteps.AnyTap().ShowText((LString)"Look here.", GlobalConfigs.Instance.characters.ted));
        foreach (var (width, height) in ((int, int)[])[(1000, 720), (1280, 720), (1920, 1080)])
        {
            App.Resize(width, height);
            App.Advance(.5f);
            var skipButton = TutorialTargets.GetArea(TutorialBehaviour.Instance.SkipButton);
            Assert.All(Main.Areas.Append(Main.Purse), area =>
                Assert.False(TutorialTargets.GetArea(area).Overlaps(skipButton), $"{area.Object.Name} at {width}"));
        }
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Await(result);
    }

    [Fact]
    public void TutorialCanBeSkipped()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.OpenShop(page: 2));
        App.Advance(.5f);
        App.Click(TutorialBehaviour.Instance.Object.GetBelow<Kit.BlockButton>()!.Rect);
        Assert.Equal(TutorialSystem.Result.Skipped, App.Await(result));
        // The shop no longer opens on the page that the tutorial has chosen.
        Assert.Null(Main.ShopButton.ScreenData);
        App.Advance(1);
        App.Click(Main.ShopButton.Rect);
        App.Advance(1);
        Assert.IsType<ShopScreen>(ScreenController.Instance.Peek());
    }

    [Fact]
    public void TutorialsWaitUntilALockIsReleased()
    {
        new FinishTutorials { except = TutorialId.Market }.Run();
        bool ran = false;
        var guard = TutorialSystem.Lock(TutorialGroup.Blast);
        var result = TutorialSystem.Start(TutorialId.Market, () =>
        {
            ran = true;
            return Task.CompletedTask;
        });
        Assert.Equal(TutorialSystem.Result.Failed, App.Await(TutorialSystem.Start(() => Task.CompletedTask)));
        Assert.Equal(TutorialSystem.Result.Pending, App.Await(TutorialSystem.Start(TutorialId.Market, () => Task.CompletedTask)));
        App.Advance(1);
        Assert.False(ran);
        guard.Dispose();
        Assert.Equal(TutorialSystem.Result.Finished, App.Await(result));
        Assert.True(ran && Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Market));
    }

    /// <summary>Many tutorials move the camera closer to what they show.</summary>
    [Fact]
    public void EndOfATutorialRestoresTheZoomAndStartsTheNextOne()
    {
        TutorialId[] waiting = [TutorialId.Market, TutorialId.FeedMill];
        foreach (var id in waiting)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        _ = TutorialSystem.Start(async () =>
        {
            camera.SetCameraSize(size * .7f);
            await TutorialSteps.AnyTap();
        });
        foreach (var id in waiting)
            TutorialSystem.Start(id, async () => await TutorialSteps.AnyTap()).Forget();
        foreach (var id in waiting)
        {
            App.Advance(.5f);
            App.Click(new Vector2(200, 300));
            App.Advance(1);
            Assert.Equal(size, camera.Size, .01f);
            Assert.True(TutorialSystem.IsTutorialActive(id), $"The tutorial {id} is still waiting.");
        }
    }

    /// <summary>The condition of the first step is true from the start.</summary>
    [Fact]
    public void StepThatIsAlreadyDoneShowsNoArrow()
    {
        _ = TutorialSystem.Start(async () =>
        {
            await TutorialSteps.Condition(() => true).AddHand([Main.ShopButton.Object]).AddArrow(Main.ShopButton).AddPulsation(Main.ShopButton);
            await TutorialSteps.Condition(() => false);
        });
        App.Advance(.5f);
        Assert.True(TutorialBehaviour.Instance is { Hands: [], Arrows: [], Targets: [] });
    }

    /// <summary>If the player skips a tutorial, its current step throws a <see cref="SkipTutorialException"/>.</summary>
    [Fact]
    public void SkippedTutorialCountsAsCompleted()
    {
        new FinishTutorials { except = TutorialId.Market }.Run();
        var result = TutorialSystem.Start(TutorialId.Market, () => throw new SkipTutorialException());
        Assert.Equal(TutorialSystem.Result.Skipped, App.Await(result));
        Assert.Equal(TutorialState.Completed, Modules.Tutorial.InstanceReadonly.GetState(TutorialId.Market));
        Assert.Null(Engine.App.Pointers.Gate);
    }
}
