using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Finds what a step of a tutorial needs. What doesn't come soon ends the tutorial, instead of leaving the player before a locked screen.</summary>
public static class TutorialHelpers
{
    /// <summary>Where somebody stands who explains it: just outside the light that shows what is to be clicked.</summary>
    public static readonly Pivot BesideField = Pivot.bottomLeft + new Vector2(-.1f, -.45f), BesideBuilding = Pivot.middleLeft - new Vector2(.14f, 0);

    const float Patience = 5;

    /// <summary>Asks at once, and then once a frame.</summary>
    public static async Task<T> WaitWhileReady<T>(Func<T?> source, string? log, float timeout = Patience) where T : class
    {
        double end = App.Clock.ScaledNow + timeout;
        while (true)
        {
            if (source() is { } found)
                return found;
            await 0f;
            if (App.Clock.ScaledNow >= end)
                throw new AbortTutorialException($"Timeout {log}");
        }
    }

    /// <param name="active">It must also take input already. It may still move: what points at its parts follows them.</param>
    public static Task<T> WaitForScreen<T>(bool active = false) where T : UIScreen =>
        WaitWhileReady(() => ScreenController.Instance.GetTopScreen<T>() is { } top && (!active || top.active) ? top : null, $"loading scene {typeof(T).Name}");

    public static Task<SceneObject> WaitForActivate(SceneObject thing) => WaitWhileReady(() => thing.IsLive ? thing : null, $"activating gameobject {thing.Name}");

    /// <summary>It must be all there.</summary>
    public static Task<T> WaitForEntityTooltip<T>(EntityBehaviour entity) where T : EntityTooltipBase =>
        WaitWhileReady(() => entity.ui.GetEntityTooltip<T>() is { Shown: true, AnimationComplete: true } tooltip ? tooltip : null, $"showing tooltip for {entity.GetName()}");

    /// <summary>A part that others have put on the screen.</summary>
    /// <param name="path">The names of the objects down to it, with slashes.</param>
    public static Task<SceneObject> GetUIObjectInScreen<T>(string path) where T : UIScreen => WaitWhileReady(
        () => ScreenController.Instance.GetTopScreen<T>() is { } top ? top.Object.Find(path) ?? throw new AbortTutorialException($"Gameobject {path} not found in screen {typeof(T).Name}") : null,
        $"get ui object {path} in scene {typeof(T).Name}");

    /// <summary>A part of a sign that stands over something in the world.</summary>
    /// <inheritdoc cref="GetUIObjectInScreen{T}(string)"/>
    public static Task<SceneObject> GetUIObjectInEntityTooltip(EntityBehaviour entity, string path) =>
        WaitWhileReady(() => entity.ui.Find(path), $"get ui object {path} in entity tooltip {entity.GetName()}");

    /// <summary>Somebody comes and stands beside it, and the player is led there.</summary>
    /// <param name="character">Who comes.</param>
    /// <param name="target">In the world.</param>
    /// <param name="pivot">Where they stand, as the player sees it.</param>
    /// <param name="animation">What they do then.</param>
    public static async Task MoveToCharacter(CharacterData character, SceneObject target, Pivot? pivot = null, CharacterAnimType? animation = null)
    {
        var overlay = TutorialBehaviour.Instance;
        overlay.ExpectText(character);
        await overlay.SpawnCharacter(character, target, pivot);
        await MoveCameraTo(target);
        if (animation is { } movement)
            await overlay.PlayCharacterAnim(character, movement);
    }

    /// <summary>It comes to stand left of the middle: whoever explains it stands at the right.</summary>
    /// <param name="size">Of the view. Null keeps it.</param>
    public static Task MoveCameraTo(SceneObject target, float? size = null) => MoveCameraTo(target.WorldPosition, size);

    /// <inheritdoc cref="MoveCameraTo(SceneObject, float?)"/>
    public static async Task MoveCameraTo(Vector3 position, float? size = null)
    {
        if (WorldController.Instance is not { } world)
            return;
        var camera = world.CameraController;
        var aside = world.ScreenToFieldPos(App.Window.Size * new Vector2(.5f, .5f)) - world.ScreenToFieldPos(App.Window.Size * new Vector2(.38f, .56f));
        await camera.MoveCameraTo(position, size, offset: aside * ((size ?? camera.Size) / camera.Size));
    }
}
