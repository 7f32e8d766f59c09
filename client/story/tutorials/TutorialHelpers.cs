using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Waits for objects that a tutorial needs, and moves the camera to them. Aborts the tutorial if an object doesn't appear in time.</summary>
public static class TutorialHelpers
{
    /// <summary>Positions for a character who explains a field or a building: beside it, just outside the highlighted area.</summary>
    public static readonly Pivot BesideField = Pivot.bottomLeft + new Vector2(-.1f, -.45f), BesideBuilding = Pivot.middleLeft - new Vector2(.14f, 0);

    const float Patience = 5;

    /// <summary>Calls a function immediately and then in every frame, until it returns an object.</summary>
    /// <param name="log">What the tutorial is waiting for, for the error message.</param>
    /// <param name="timeout">The time in seconds after which the tutorial is aborted.</param>
    public static async Task<T> WaitWhileReady<T>(Func<T?> source, string? log, float timeout = Patience) where T : class
    {
        T? found = null;
        await Await.While(() =>
        {
            found = source();
            return found == null;
        }, timeout);
        return found ?? throw new AbortTutorialException($"Timeout {log}");
    }

    /// <summary>Waits until a condition is true. The parameter <paramref name="log"/> has the same meaning as in <see cref="WaitWhileReady"/>.</summary>
    public static Task WaitUntil(Func<bool> condition, string log) => WaitWhileReady(() => condition() ? condition : null, log);

    /// <summary>Waits until a screen of this type is the top one. With <paramref name="active"/>, also waits until it has opened.</summary>
    public static Task<T> WaitForScreen<T>(bool active = false) where T : UIScreen =>
        WaitWhileReady(() => ScreenController.Instance.GetTopScreen<T>() is { } top && (!active || top.active) ? top : null, $"loading scene {typeof(T).Name}");

    public static Task<SceneObject> WaitForActivate(SceneObject thing) =>
        WaitWhileReady(() => thing.IsLive ? thing : null, $"activating gameobject {thing.Name}");

    public static Task<T> WaitForEntityTooltip<T>(EntityBehaviour entity) where T : EntityTooltipBase =>
        WaitWhileReady(
            () => entity.ui.GetEntityTooltip<T>() is { Shown: true, AnimationComplete: true } tooltip ? tooltip : null,
            $"showing tooltip for {entity.GetName()}");

    /// <summary>Waits until a screen is open, and finds an object in it by name. Only needed for objects that aren't properties of the screen.</summary>
    /// <param name="path">The path from the screen to the object: names separated by slashes, without the screen's own name.</param>
    public static Task<SceneObject> GetUIObjectInScreen<T>(string path) where T : UIScreen => WaitWhileReady(
        () => ScreenController.Instance.GetTopScreen<T>() is { } top
            ? top.Object.Find(path) ?? throw new AbortTutorialException($"Gameobject {path} not found in screen {typeof(T).Name}")
            : null,
        $"get ui object {path} in scene {typeof(T).Name}");

    /// <summary>Waits until the tooltips and signs above an entity contain a certain object, and returns it.</summary>
    /// <param name="path">The path of the object, such as <c>DistrictTooltip/Pin</c>.</param>
    public static Task<SceneObject> GetUIObjectInEntityTooltip(EntityBehaviour entity, string path) =>
        WaitWhileReady(() => entity.ui.Find(path), $"get ui object {path} in entity tooltip {entity.GetName()}");

    /// <summary>Puts a character beside an object in the world, and moves the camera there.</summary>
    /// <param name="pivot">The point of the object, as seen on the screen, at which the character stands.</param>
    public static async Task MoveToCharacter(CharacterData character, SceneObject target, Pivot? pivot = null, CharacterAnimType? animation = null)
    {
        var overlay = TutorialBehaviour.Instance;
        overlay.KeepSpeaker(character);
        await overlay.SpawnCharacter(character, target, pivot);
        await MoveCameraTo(target);
        if (animation is { } movement)
            await overlay.PlayCharacterAnim(character, movement);
    }

    /// <summary>Moves the camera to an object, which is then left of the centre. At the right, there is space for the character who speaks.</summary>
    /// <param name="size">Half the height of the view in world units. Null keeps the current size.</param>
    public static Task MoveCameraTo(SceneObject target, float? size = null) => MoveCameraTo(target.WorldPosition, size);

    /// <inheritdoc cref="MoveCameraTo(SceneObject, float?)"/>
    public static async Task MoveCameraTo(Vector3 position, float? size = null)
    {
        if (WorldController.Instance is not { } world)
            return;
        var camera = world.CameraController;
        var centre = world.ScreenToFieldPos(App.Window.Size * new Vector2(.5f, .5f));
        var targetPlace = world.ScreenToFieldPos(App.Window.Size * new Vector2(.38f, .56f));
        await camera.MoveCameraTo(position, size, offset: (centre - targetPlace) * ((size ?? camera.Size) / camera.Size));
    }
}
