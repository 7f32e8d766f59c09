using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

public abstract partial class FarmProductionScreen<T>
{
    /// <summary>A press on the world beside the panel: a click, or the use of a tool, which starts and ends with the press.</summary>
    /// <param name="point">The position at which the press began, in screen pixels.</param>
    protected sealed class WorldPress(FarmProductionScreen<T> screen, Vector2 point)
    {
        /// <summary>Completes at the end of the press: with false if the camera takes it over. A press on a panel that closes meanwhile has no end.</summary>
        readonly TaskCompletionSource<bool> _isClick = new();

        public Vector2 Point => point;
        public double Since { get; } = App.Pointers.Now;

        /// <summary>The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</summary>
        public IDefaultTapHandler? Target { get; } = screen.Entity.Scene!.RaycastTap(point);

        /// <summary>Whether the press has started a tool. False again if the player has released the tool unused.</summary>
        public bool IsToolUse { get; private set; }

        /// <summary>Continues <see cref="Handle"/> at the end of the press. Has no effect the second time, which is the end of an ignored press.</summary>
        public void End(bool isClick) => _isClick.TrySetResult(isClick);

        public async Task Handle()
        {
            if (screen.Locked && !await WaitForUnlock())
            {
                App.Pointers.Ignore(screen.Object, "the panel was locked until it closed or the camera took over the press");
                return;
            }
            screen.StartPress(point);
            IsToolUse = screen.DragActive;
            bool isClick = await _isClick.Task;
            if (screen.DragActive)
            {
                IsToolUse &= screen.HasUsedTool;
                screen.EndDrag();
            }
            // A tool can also end before the press does. The click was still meant for the tool, not for the world.
            else if (isClick && !IsToolUse && !screen.Locked
                && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, Target ?? screen.Entity))
                screen.TapWorld(this);
        }

        /// <summary>Waits until the panel is unlocked. Returns whether the press then still lasts, or was a click.</summary>
        async Task<bool> WaitForUnlock()
        {
            await Await.While(() => screen.Locked && !screen.IsDestroyed);
            // If the end of the press wasn't reported because another screen was open, the pointer is already up.
            bool isHeldOrClick = _isClick.Task.IsCompleted ? _isClick.Task.Result : WorldController.Touch != null;
            return isHeldOrClick && screen is { active: true, IsLeaving: false };
        }
    }
}
