using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the signs above buildings, which show that something is waiting there.</summary>
public sealed class SignTests : GameTests
{
    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    static CityBuildingBehaviour Find(string lot) =>
        WorldController.Instance!.Home!.PlayerCity.GetSlots<CityBuildingBehaviour>().Single(building => building.sceneSlot.name == lot);

    /// <summary>Returns the screen areas of the signs above town buildings. Includes only buildings inside the given part of the screen.</summary>
    static RectF[] FindSigns(RectF inside) => [.. WorldController.Instance!.Home!.PlayerCity.GetSlots<CityBuildingBehaviour>()
        .Where(building => inside.Contains(WorldController.Instance!.WorldToScreenPos(building.Object.WorldPosition)))
        .Select(building => WorldController.Instance!.Home!.UI.Object.AllBelow<UIComponent>().ToArray()
            .FirstOrDefault(part => part is Pin or Bubble && building.ui.Contains(part))?.Object)
        .OfType<SceneObject>().Select(TutorialTargets.GetArea)];

    public SignTests()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.currency[CurrencyType.Money].Award(1000, info: null);
        }, people: 100);
        // These two buildings are neighbours. During an upgrade, each has a wide sign with a countdown, so the two signs could overlap.
        foreach (string lot in (string[])["kettleCafe", "market"])
            App.Await(Find(lot).Upgrade());
        App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
    }

    /// <summary>Tests different zoom levels and positions of the camera, so that some buildings are at the edges of the window.</summary>
    [Theory]
    [InlineData(8, 0, 0)]
    [InlineData(5, 0, 0)]
    [InlineData(5, 3, -3)]
    [InlineData(5, -2, 2)]
    [InlineData(7, -4, -4)]
    [InlineData(5, 2, -4)]
    public void SignsDontOverlapEachOtherOrTheCounters(float size, float x, float z)
    {
        Camera.SetCameraSize(size);
        Camera.SetCameraPosition(Find("market").Object.WorldPosition + new Vector3(x, 0, z));
        App.Advance(2);
        // The whole row of counters at the top counts as one area, because signs mustn't appear between the counters, either.
        RectF[] counters =
        [
            new(0, 648, 1280, 100),
            .. MainScreen.Instance!.Areas.Where(area => area.Rect.Width > 0).Select(area => TutorialTargets.GetArea(area.Object))
        ];
        var signs = FindSigns(new(100, 60, 1080, 500));
        Assert.True(signs.Length > 2);
        foreach (var sign in signs)
            Assert.All((RectF[])[.. signs.Where(other => other != sign), .. counters], other =>
                Assert.False(sign.Grow(-4).Overlaps(other.Grow(-4)), $"{sign} and {other}"));
    }

    [Fact]
    public void SignThatIsStuckBehindTheHudFadesOut()
    {
        var board = WorldController.Instance!.Home!.PlayerCity.GetSlot<OrderboardEntityBehaviour>()!;
        Camera.SetCameraSize(5);
        // Moves the order board to the right edge of the window, where the icons of events are.
        Camera.SetCameraPosition(board.Object.WorldPosition - 5.9f * Cameras.Instance!.TerrainCamera.Object.Right);
        var sign = board.ui.GetEntityTooltip<OrderboardTooltip>()!.Object.Parent!;
        AssertSeen(true);
        var events = new Panel { Rect = { Size = new(600, 700) } };
        MainScreen.Instance!.Events.Add(events);
        AssertSeen(false);
        events.DestroyObject();
        AssertSeen(true);

        void AssertSeen(bool isSeen)
        {
            App.Advance(1);
            Assert.Equal(isSeen ? 1 : 0, sign.Get<CanvasGroup>()!.Alpha);
        }
    }

    [Fact]
    public void SignsStayAboveTheirBuildingsWhileTheCameraMoves()
    {
        Camera.SetCameraSize(7);
        Camera.SetCameraPosition(Find("market").Object.WorldPosition);
        App.Advance(2);
        var building = Find("kettleCafe");
        var sign = building.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Bubble>()!;
        var before = GetOffset();
        App.Press(new Vector2(640, 300));
        for (int i = 1; i < 20; i++)
        {
            App.MoveTo(new(640 + 6 * i, 300 - 4 * i));
            App.Frames();
            Assert.True(Vector2.Distance(before, GetOffset()) < .5f);
        }
        App.Release();

        Vector2 GetOffset() => TutorialTargets.GetArea(sign.Object).Center - WorldController.Instance!.WorldToScreenPos(building.Object.WorldPosition);
    }

    [Fact]
    public void MakingRoomForSignsAllocatesNoMemoryWhileTheCameraMoves()
    {
        var target = Find("market").Object.WorldPosition;
        Camera.SetCameraPosition(target);
        App.Advance(2);
        var layout = WorldController.Instance!.Home!.UI.Object.Get<SignLayout>()!;
        Assert.Equal(0, Allocations.Measure(() =>
        {
            Camera.SetCameraPosition(target += new Vector3(.01f, 0, 0));
            layout.LateUpdate();
        }));
    }

    [Fact]
    public void SignGlidesWhenItsNeighbourDisappears()
    {
        var mill = WorldController.Instance!.Home!.PlayerMap.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId)!;
        Camera.SetCameraPosition(mill.Object.WorldPosition);
        // There isn't enough space for both signs above the mill, so they move apart.
        var (first, second) = (mill.ui.AddUI(new Pin("wheat"), 1), mill.ui.AddUI(new Pin("milk"), 1));
        App.Advance(1);
        float start = GetX();
        first.DestroyObject();
        App.Frames(2);
        float next = GetX();
        App.Advance(1);
        float end = GetX();
        Assert.True(MathF.Abs(end - start) > 20 && MathF.Abs(next - start) < 10, $"{start} {next} {end}");

        float GetX() => App.Center(second.Rect).X;
    }

    [Fact]
    public void DraggingASignMovesTheCamera()
    {
        Camera.SetCameraPosition(Find("market").Object.WorldPosition);
        App.Advance(1);
        var before = Camera.WorldFocus;
        var sign = FindSigns(new(300, 150, 600, 300))[0].Center;
        App.Drag(6, sign, sign + new Vector2(200, 0));
        Assert.True(Vector3.Distance(before, Camera.WorldFocus) > 1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The player presses the world while a panel is still closing. The drag must move the camera nevertheless.</summary>
    [Fact]
    public void CameraCanBeDraggedRightAfterAPanelHasClosed()
    {
        WorldController.Instance!.Home!.PlayerMap.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId)!.Tap();
        App.Until(() => Top is ManufactureScreen);
        App.Advance(1);
        Top.Close();
        App.Frames();
        App.Press(new Vector2(900, 400));
        App.Advance(.3f);
        var before = Camera.WorldFocus;
        for (int i = 1; i <= 10; i++)
        {
            App.MoveTo(new(900 - 30 * i, 400));
            App.Frames();
        }
        App.Release();
        Assert.True(Vector3.Distance(before, Camera.WorldFocus) > 3);
    }
}
