using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>A tutorial leaves the player just one way on, and never without any.</summary>
public sealed class TutorialTests : GameTests
{
    static MainScreen Main => MainScreen.Instance!;
    static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    [Fact]
    public void OnlyWhatAStepAllowsAnswers()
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

    /// <summary>They could neither close it nor go on.</summary>
    [Fact]
    public void WhatThePlayerOpensJustAsALessonBeginsGoesAgain()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        var opening = ScreenController.Screen<OrderBoardScreen>().Show();
        App.Await(opening);
        App.Until(() => IsMainScreen);
        App.Advance(.5f);
        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        Assert.Equal(TutorialSystem.Result.Finished, App.Await(result));
    }

    /// <summary>The end of an event takes back what it has taught. To complete that would be refused, and end the game.</summary>
    [Fact]
    public void ALessonThatWasTakenBackMeanwhileJustEnds()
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

    /// <summary>It has begun once when the server answers again.</summary>
    [Fact]
    public void ALessonMayBeginWhileTheConnectionIsLost()
    {
        App.Await(new ForgetTutorial { id = TutorialId.FeedMill }.WaitForServerApprove());
        Connection.Reconnect().Forget();
        App.Until(() => Connection.Current!.CurrentState != GameConnection.State.Ready);
        TutorialSystem.Start(TutorialId.FeedMill, async () => await TutorialSteps.AnyTap()).Forget();
        App.Until(() => Connection.Current!.CurrentState == GameConnection.State.Ready && Connection.Current.RequestsCount == 0);
        Assert.True(Tutorial.InstanceReadonly.InProgress(TutorialId.FeedMill));
    }

    /// <summary>It waits for a server that is gone until the next login.</summary>
    [Fact]
    public void ALessonMayBeginWhileTheFarmCannotBeSaved()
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

    /// <summary>Also while the words still appear. The second click of two isn't meant for the next ones.</summary>
    [Fact]
    public void AClickIsEnoughForWhatSomebodySays()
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

    /// <summary>It stays as dark as it was.</summary>
    [Fact]
    public void NoLightFlickersOnTheWayToTheNextStep()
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

    /// <summary>The land lies behind it, and is free in this step.</summary>
    [Fact]
    public void AClickBesideAButtonOfTheTrayMovesNothing()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        _ = TutorialSystem.Start(async () => await TutorialSteps.Condition(() => false).UnlockDrag());
        field.LongTap();
        App.Advance(1);
        var place = field.position;
        App.Click(Main.EditTool.CancelButton.Rect.ScreenAt(-.15f, .5f));
        App.Advance(.5f);
        Assert.Equal(place, field.position);
        App.Click(new Vector2(200, 400));
        App.Advance(.5f);
        Assert.NotEqual(place, field.position);
    }

    /// <summary>However much is locked, one can leave.</summary>
    [Fact]
    public void EscapeAsksWhetherToQuit()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        App.Advance(.5f);
        App.Press(Key.Escape);
        App.Until(() => MobileNative.IsAsking);
        var question = Engine.App.Scenes.Persistent.Get<NativeDialog>()!;
        // Who stays goes on where they were.
        App.Click(question.Buttons[^1].Rect);
        App.Frames(2);
        Assert.True(TutorialSystem.active && !MobileNative.IsAsking);
        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        App.Await(result);
    }

    /// <summary>The connection may be lost while the player makes up their mind.</summary>
    [Fact]
    public void EscapeAsksAgainAfterAnotherQuestionTookItsPlace()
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

    /// <summary>The counters are hidden, but come back with the click that ends the lesson.</summary>
    [Fact]
    public void UnderTheWayOutLiesNothingThatOpens()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        var result = TutorialSystem.Start(async () => await TutorialSteps.AnyTap().ShowText((LString)"Look here.", GlobalConfigs.Instance.characters.ted));
        foreach (var (width, height) in ((int, int)[])[(1000, 720), (1280, 720), (1920, 1080)])
        {
            App.Resize(width, height);
            App.Advance(.5f);
            var way = TutorialTargets.GetArea(TutorialBehaviour.Instance.SkipButton);
            Assert.All(Main.Areas.Append(Main.Purse), area => Assert.False(TutorialTargets.GetArea(area).Overlaps(way), $"{area.Object.Name} at {width}"));
        }
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Await(result);
    }

    [Fact]
    public void WhoeverHasHadEnoughLeaves()
    {
        var result = TutorialSystem.Start(async () => await TutorialSteps.OpenShop(page: 2));
        App.Advance(.5f);
        App.Click(TutorialBehaviour.Instance.Object.GetBelow<Kit.BlockButton>()!.Rect);
        Assert.Equal(TutorialSystem.Result.Skipped, App.Await(result));
        // It no longer opens where the lesson wanted it.
        Assert.Null(Main.ShopButton.ScreenData);
        App.Advance(1);
        App.Click(Main.ShopButton.Rect);
        App.Advance(1);
        Assert.IsType<ShopScreen>(ScreenController.Instance.Peek());
    }

    /// <summary>Its turn comes when nobody needs to be undisturbed any more.</summary>
    [Fact]
    public void TutorialsWaitForThoseWhoMustNotBeDisturbed()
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

    /// <summary>It was done before anybody could show how.</summary>
    [Fact]
    public void NothingPointsAtWhatIsDoneAlready()
    {
        _ = TutorialSystem.Start(async () =>
        {
            await TutorialSteps.Condition(() => true).AddHand([Main.ShopButton.Object]).AddArrow(Main.ShopButton).AddPulsation(Main.ShopButton);
            await TutorialSteps.Condition(() => false);
        });
        App.Advance(.5f);
        Assert.True(TutorialBehaviour.Instance is { Hands: [], Arrows: [], Targets: [] });
    }

    /// <summary>The player has all that it would have brought.</summary>
    [Fact]
    public void WhatIsSkippedDoesNotComeBack()
    {
        new FinishTutorials { except = TutorialId.Market }.Run();
        var result = TutorialSystem.Start(TutorialId.Market, () => throw new SkipTutorialException());
        Assert.Equal(TutorialSystem.Result.Skipped, App.Await(result));
        Assert.Equal(TutorialState.Completed, Modules.Tutorial.InstanceReadonly.GetState(TutorialId.Market));
        Assert.Null(Engine.App.Pointers.Gate);
    }
}
