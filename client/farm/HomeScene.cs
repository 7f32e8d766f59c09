using Corvane.Kit;
using Corvane.Streets;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The farm by the river, with the town behind it.</summary>
public sealed class HomeScene : GameScene
{
    /// <summary>Of the window for which the first view is made, in units of the UI.</summary>
    const float UsualWidth = 1920;

    /// <summary>Where the player was when they left it.</summary>
    static (Vector3 Focus, float Size)? s_lastCamera;

    /// <summary>What the player looks at when the game starts.</summary>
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

    public override RectF VisibleArea => LandData.Instance.Reach.ToFloatRect();

    /// <summary>A narrow window begins with the same view from side to side, so that no button hides the farm.</summary>
    public override WorldCameraSettings cameraSettings =>
        new(LandData.Instance.camera.minSize, LandData.Instance.camera.maxSize, LandData.Instance.camera.startSize * MathF.Max(1, UsualWidth / KitCanvas.Width));

    /// <summary>Between high crops one sees the field behind them; closed land is known by its ground.</summary>
    public override IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        var best = base.RaycastTap(point);
        var cell = WorldController.Instance!.ScreenToFieldPos(point);
        if (best == null)
            return PlayerMap.GetExpansion(cell) is { Unlocked: false } land ? land : PlayerMap.GetRoad(cell);
        return best is not FarmEntityBehaviour ? best : FindRipeCrop(point) ?? PlayerMap.GetEntity(cell) as FarmEntityBehaviour ?? best;
    }

    /// <summary>It stands so high that it hides a part of the field behind. Who clicks there means what they see.</summary>
    FarmEntityBehaviour? FindRipeCrop(Vector2 point)
    {
        if (Raycast(point) is not [var nearest, ..] || nearest.Object.GetAbove<FarmEntityBehaviour>() is not { Recipes.Finished: true, View: { } view } crop)
            return null;
        var ray = WorldController.Instance!.ScreenToRay(point);
        // Only a few ears reach higher.
        for (float share = .75f; share > 0; share -= .25f)
            if (ray.Meets(new(Vector3.UnitY, -share * view.Bounds.Max.Y), out float distance) && PlayerMap.GetEntity(FieldSpace.FromWorld(ray.At(distance))) == crop)
                return crop;
        return null;
    }

    protected internal override void OnUnloadScene()
    {
        var camera = WorldController.Instance!.CameraController;
        s_lastCamera = (camera.WorldFocus, camera.Size);
        // The next run may be another player's.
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
        // Who is new is greeted there.
        var hall = FirstStartTutorial.Completed ? null : PlayerCity.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId);
        camera.SetCameraPosition(hall?.Object.WorldPosition ?? StartPosition);
    }

    protected override void AddWorldComponents()
    {
        WorldComponentT[] components =
        [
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
