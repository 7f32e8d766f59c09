using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The map of an expedition. The player's avatar walks to the point that the player clicks.</summary>
public sealed class ExpeditionScene(ExpeditionSceneData data) : GameScene
{
    /// <summary>The scale of characters, compared with those in the town. They are larger here, because the map is emptier.</summary>
    const float PeopleSize = 1.15f;

    readonly ExpeditionLandscape _landscape = new();

    public ExpeditionSceneData SceneData => data;

    /// <summary>The expedition that the map belongs to. Null before the player enters the map, and after the expedition has ended.</summary>
    public ExpeditionData? ExpeditionData => ExpeditionScenes.InstanceReadonly.GetExpedition(data);

    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    public override RectF viewArea => new(
        data.gridRect.x * ExpeditionSceneGrid.CELL_SIZE,
        data.gridRect.y * ExpeditionSceneGrid.CELL_SIZE,
        data.gridRect.width * ExpeditionSceneGrid.CELL_SIZE,
        data.gridRect.height * ExpeditionSceneGrid.CELL_SIZE);

    /// <summary>The land that the camera can show. Until the terrain has loaded, that is only the map itself.</summary>
    public override RectF VisibleArea => _landscape.Terrain?.Reach ?? viewArea;

    public override WorldCameraSettings cameraSettings => new(4, 12, 6);

    public override MainScreen.StateType DefaultMainScreenState => MainScreen.StateType.Expedition;

    /// <summary>Returns the object at a point of the screen. A click beside a model counts, too, if it hits one of the object's cells.</summary>
    public override IDefaultTapHandler? RaycastTap(Vector2 point) => base.RaycastTap(point) ?? FindOnGround(point);

    protected override void SetCameraStartPosition()
    {
        WorldController.Instance!.CameraController.SetScene(this);
        ExpeditionAvatar.Get(this)!.FocusCamera();
    }

    protected override IGestureControl CreateEmptyTapHandler(Vector2 point) => new EmptyTapHandler(this, WorldController.Instance!.ScreenToWorldPos(point));

    protected override void AddWorldComponents()
    {
        WorldComponentT[] components =
        [
            _landscape,
            new ExpeditionSceneGrid(data.gridRect, data.IsPassable),
            new GameSceneMovables { entityScale = PeopleSize },
            new ExpeditionPlayerMap(),
            new ExpeditionAvatar(),
            new ExpeditionCharacters(),
            new ExpeditionSceneClouds(),
            new ExpeditionSceneGoalHint(),
            new ExpeditionSceneDemolitionQueue(),
            new SceneMusic(),
            new SoundWorldComponent(),
        ];
        foreach (var component in components)
            Object.AddChild(component);
    }

    ExpeditionEntityBehaviour? FindOnGround(Vector2 point)
    {
        var cell = ExpeditionSceneGrid.GetWorldToCellPosition(WorldController.Instance!.ScreenToWorldPos(point));
        return ExpeditionSceneGrid.Get(this)?[cell].Entity
                is ExpeditionEntityBehaviour { IsDiscovered: true, tapPriority: > IDefaultTapHandler.Untappable } thing
            && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectRaycast, thing)
                ? thing
                : null;
    }

    /// <summary>Handles a press on the ground: the avatar walks there, unless the press becomes a drag.</summary>
    sealed class EmptyTapHandler(ExpeditionScene scene, Vector3 tapPosition) : IGestureControl
    {
        public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
        {
            if (!touchUp || ScreenController.Instance.IsSceneBlocked)
                return;
            ExpeditionAvatar.Get(scene)?.MoveTo(tapPosition);
            ExpeditionSceneGoalHint.Get(scene)?.TryCloseHint(tapPosition);
        }
    }
}
