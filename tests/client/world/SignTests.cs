using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the signs above buildings, which show that something is waiting there. They move aside for each other and for the HUD.</summary>
public sealed class SignTests : GameTests
{
    /// <summary>The area of the counters at the top of the screen, in pixels. Signs mustn't appear between the counters, either.</summary>
    static readonly RectF CounterRow = new(0, 648, 1280, 100);

    /// <summary>Starts upgrades of two neighbouring buildings. Each then has a wide sign with a countdown, so the two signs could overlap.</summary>
    public SignTests()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.AddCoins(1000);
        }, people: 100);
        App.Await(Cafe.Upgrade());
        App.Await(Market.Upgrade());
        App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
    }

    static WorldController World => WorldController.Instance!;
    static WorldCameraController Camera => World.CameraController;
    static GameScenePlayerCity Town => World.Home!.PlayerCity;
    static CityBuildingBehaviour Market => Town.GetSlot<CityBuildingBehaviour>("market");
    static CityBuildingBehaviour Cafe => Town.GetSlot<CityBuildingBehaviour>("kettleCafe");

    /// <summary>Tests different zoom levels and positions of the camera, so that some buildings are at the edges of the window.</summary>
    /// <param name="size">Half the height of the view, in world units.</param>
    /// <param name="x">The distance from the market to the centre of the view along the x axis, in world units.</param>
    /// <param name="z">The distance along the z axis.</param>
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
        Camera.SetCameraPosition(Market.Object.WorldPosition + new Vector3(x, 0, z));
        App.Advance(2);
        var visibleAreas = MainScreen.Instance!.Areas.Where(area => area.Rect.Width > 0);
        RectF[] hud = [CounterRow, .. visibleAreas.Select(area => TutorialTargets.GetArea(area.Object))];
        // Signs of buildings near the edges of the window can be partly outside.
        var signs = FindSigns(inside: new(100, 60, 1080, 500));
        Assert.True(signs.Length > 2);
        foreach (var (index, sign) in signs.Index())
            foreach (var other in (RectF[])[.. signs[..index], .. hud])
                // Ignores the outermost pixels of both areas.
                Assert.False(sign.Grow(-4).Overlaps(other.Grow(-4)), $"{sign} and {other}");
    }

    [Fact]
    public void SignThatIsStuckBehindTheHudFadesOut()
    {
        var board = Town.GetSlot<OrderboardEntityBehaviour>()!;
        Camera.SetCameraSize(5);
        // Moves the order board to the right edge of the window, where the icons of events are.
        Camera.SetCameraPosition(board.Object.WorldPosition - 5.9f * Cameras.Instance!.TerrainCamera.Object.Right);
        var sign = board.ui.GetEntityTooltip<OrderboardTooltip>()!.Object.Parent!;
        AssertIsVisible(true);
        var events = new Panel { Rect = { Size = new(600, 700) } };
        MainScreen.Instance!.Events.Add(events);
        AssertIsVisible(false);
        events.DestroyObject();
        AssertIsVisible(true);

        void AssertIsVisible(bool isVisible)
        {
            App.Advance(1);
            Assert.Equal(isVisible ? 1 : 0, sign.Get<CanvasGroup>()!.Alpha);
        }
    }

    [Fact]
    public void SignsStayAboveTheirBuildingsWhileTheCameraMoves()
    {
        Camera.SetCameraSize(7);
        Camera.SetCameraPosition(Market.Object.WorldPosition);
        App.Advance(2);
        var sign = Cafe.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Bubble>()!;
        var before = GetOffset();
        var focus = Camera.WorldFocus;
        Vector2 start = new(640, 300), step = new(6, -4);
        App.Press(start);
        for (int i = 1; i < 20; i++)
        {
            App.MoveTo(start + i * step);
            App.Frames();
            Assert.True(Vector2.Distance(before, GetOffset()) < .5f);
        }
        App.Release();
        Assert.True(Vector3.Distance(focus, Camera.WorldFocus) > 1);

        Vector2 GetOffset() => TutorialTargets.GetArea(sign.Object).Center - World.WorldToScreenPos(Cafe.Object.WorldPosition);
    }

    [Fact]
    public void MakingRoomForSignsAllocatesNoMemoryWhileTheCameraMoves()
    {
        var position = Market.Object.WorldPosition;
        Camera.SetCameraPosition(position);
        App.Advance(2);
        var layout = World.Home!.UI.Object.Get<SignLayout>()!;
        Assert.Equal(0, Allocations.Measure(() =>
        {
            position += new Vector3(.01f, 0, 0);
            Camera.SetCameraPosition(position);
            layout.LateUpdate();
        }));
    }

    [Fact]
    public void SignGlidesWhenItsNeighbourDisappears()
    {
        var mill = World.Home!.PlayerMap.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId)!;
        Camera.SetCameraPosition(mill.Object.WorldPosition);
        // Both signs want the same place above the mill, so they move apart.
        var (first, second) = (mill.ui.AddUI(new Pin("wheat"), 1), mill.ui.AddUI(new Pin("milk"), 1));
        App.Advance(1);
        float start = GetX();
        first.DestroyObject();
        App.Frames(2);
        float next = GetX();
        App.Advance(1);
        float end = GetX();
        Assert.True(MathF.Abs(end - start) > 20, $"The sign moves only from {start} to {end}.");
        Assert.True(MathF.Abs(next - start) < 10, $"The sign jumps from {start} to {next}.");

        float GetX() => App.Center(second.Rect).X;
    }

    [Fact]
    public void DraggingASignMovesTheCamera()
    {
        Camera.SetCameraPosition(Market.Object.WorldPosition);
        App.Advance(1);
        var before = Camera.WorldFocus;
        RectF middleOfTheScreen = new(300, 150, 600, 300);
        var sign = FindSigns(middleOfTheScreen)[0].Center;
        App.Drag(6, sign, sign + new Vector2(200, 0));
        Assert.True(Vector3.Distance(before, Camera.WorldFocus) > 1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>Returns the screen areas of the signs above town buildings. Includes only buildings inside the given part of the screen.</summary>
    static RectF[] FindSigns(RectF inside)
    {
        var allParts = World.Home!.UI.Object.AllBelow<UIComponent>().ToArray();
        var signs =
            from building in Town.GetSlots<CityBuildingBehaviour>()
            where inside.Contains(World.WorldToScreenPos(building.Object.WorldPosition))
            select allParts.FirstOrDefault(part => part is Pin or Bubble && building.ui.Contains(part));
        return [.. signs.OfType<UIComponent>().Select(sign => TutorialTargets.GetArea(sign.Object))];
    }
}
