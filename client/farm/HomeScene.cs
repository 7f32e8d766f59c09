using Corvane.Streets;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The scene in which the game starts: the farm and the town.</summary>
public sealed class HomeScene : GameScene
{
    /// <summary>The window width below which the camera starts farther away, so that the same width of land is visible. In UI units.</summary>
    const float UsualWidth = 1920;

    /// <summary>The camera's position and zoom when the player last left the scene, or null.</summary>
    static (Vector3 Focus, float Size)? s_lastCamera;

    /// <summary>The point at the centre of the view when the game starts. New players see the city hall instead.</summary>
    public static Vector3 StartPosition
    {
        get
        {
            var area = GlobalConfigs.Instance.homeScene.expansions[GlobalConfigs.Instance.cameraStartExpansionId].rect;
            return FieldSpace.ToWorld(area.ToFloatRect().Center + LandData.Instance.camera.startOffset);
        }
    }

    public GameScenePlayerMap PlayerMap { get; } = new();
    public GameScenePlayerCity PlayerCity { get; } = new();

    public override Vector3 PhotoPosition => StartPosition;

    public override RectF viewArea => LandData.Instance.viewArea.ToFloatRect();

    public override RectF VisibleArea => LandData.Instance.VisibleArea.ToFloatRect();

    /// <summary>The limits of the zoom and its initial value. Narrow windows start farther out, so that they show the same width of land.</summary>
    public override WorldCameraSettings cameraSettings =>
        new(
            LandData.Instance.camera.minSize,
            LandData.Instance.camera.maxSize,
            LandData.Instance.camera.startSize * MathF.Max(1, UsualWidth / KitCanvas.Width));

    /// <summary>Returns the object that receives a tap. On bare ground, this is the closed land or the road at the tapped position.</summary>
    /// <remarks>A tap on a ripe crop reaches the crop's own field, even where the crop hides the field behind it.</remarks>
    public override IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        var best = base.RaycastTap(point);
        var cell = WorldController.Instance!.ScreenToFieldPos(point);
        if (best == null)
            return PlayerMap.GetExpansion(cell) is { Unlocked: false } land ? land : PlayerMap.GetRoad(cell);
        return best is not FarmEntityBehaviour ? best : FindRipeCrop(point) ?? PlayerMap.GetEntity(cell) as FarmEntityBehaviour ?? best;
    }

    /// <summary>Returns the field whose ripe crop is under the pointer, or null. Ripe crops are so tall that they hide part of the field behind them.</summary>
    FarmEntityBehaviour? FindRipeCrop(Vector2 point)
    {
        if (Raycast(point) is not [var nearest, ..] || nearest.Object.GetAbove<FarmEntityBehaviour>() is not { Recipes.Finished: true, View: { } view } crop)
            return null;
        var ray = WorldController.Instance!.ScreenToRay(point);
        // Ignores the top quarter of the crop, because only a few ears are that tall.
        for (float share = .75f; share > 0; share -= .25f)
            if (ray.Meets(new(Vector3.UnitY, -share * view.Bounds.Max.Y), out float distance)
                && PlayerMap.GetEntity(FieldSpace.FromWorld(ray.At(distance))) == crop)
                return crop;
        return null;
    }

    protected internal override void OnUnloadScene()
    {
        var camera = WorldController.Instance!.CameraController;
        s_lastCamera = (camera.WorldFocus, camera.Size);
        // Forgets the camera's position when the game restarts, because the next farm may belong to another player.
        GameRun.Current.Own(() => s_lastCamera = null);
    }

    protected override void SetCameraStartPosition()
    {
        var camera = WorldController.Instance!.CameraController;
        if (s_lastCamera is { } last)
        {
            camera.SetCameraSize(last.Size);
            camera.SetCameraPosition(last.Focus);
            return;
        }
        // The first tutorial starts at the city hall.
        var hall = FirstStartTutorial.Completed ? null : PlayerCity.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId);
        camera.SetCameraPosition(hall?.Object.WorldPosition ?? StartPosition);
    }

    protected override void AddWorldComponents()
    {
        WorldComponentT[] components =
        [
            new SceneMusic(),
            new HomeSceneLand(),
            new TerrainWorldComponent(),
            new GameSceneStreets(),
            new HomeSceneGrid(),
            PlayerMap,
            PlayerCity,
            new GameSceneGrass(),
            new GameSceneMovables { specialScales = LandData.Instance.movableScales.ToDictionary(entry => entry.movable.itemId, entry => entry.scale) },
            new GameSceneResidents(),
            new GameSceneTraffic(),
            new SoundWorldComponent(),
            new ExpansionZonesLineWorldComponent(),
            .. Features.All<HomeComponent>().Select(part => part.Create()),
        ];
        foreach (var component in components)
            Object.AddChild(component);
    }
}
