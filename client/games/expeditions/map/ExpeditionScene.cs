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

    public override RectF viewArea => data.gridRect.ToFloatRect().Scale(ExpeditionSceneGrid.CELL_SIZE);

    /// <summary>The land that the camera can show. Until the terrain has loaded, that is only the map itself.</summary>
    public override RectF VisibleArea => _landscape.Terrain?.Reach ?? viewArea;

    public override WorldCameraSettings cameraSettings => new(minSize: 4, maxSize: 12, startSize: 6);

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
        // Their order doesn't matter: all of them load at the same time, and those that need another one wait for it.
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

    /// <summary>Returns the discovered building or obstacle on the cell at a screen point. Null if there is none that the player can click now.</summary>
    ExpeditionEntityBehaviour? FindOnGround(Vector2 point)
    {
        var cell = ExpeditionSceneGrid.GetWorldToCellPosition(WorldController.Instance!.ScreenToWorldPos(point));
        if (ExpeditionSceneGrid.Get(this)?[cell].Entity is not ExpeditionEntityBehaviour { IsDiscovered: true } thing)
            return null;
        bool canTap = thing.tapPriority > IDefaultTapHandler.Untappable && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectRaycast, thing);
        return canTap ? thing : null;
    }

    /// <summary>Handles a press on the ground: the avatar walks there when the player releases the button, unless the press becomes a drag.</summary>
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
