using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

public abstract partial class FarmProductionScreen<T>
{
    /// <summary>A press on the world beside the panel. It can start a tool, which is used until the press ends. Otherwise, it can be a click.</summary>
    /// <param name="point">The position at which the press began, in screen pixels.</param>
    protected sealed class WorldPress(FarmProductionScreen<T> screen, Vector2 point)
    {
        /// <summary>Completes at the end of the press: with true for a click, with false if the camera or another gesture takes over.</summary>
        readonly TaskCompletionSource<bool> _isClick = new();

        public Vector2 Point => point;

        /// <summary>The time at which the press began, on the clock of <see cref="Pointers.Now"/>.</summary>
        public double Since { get; } = App.Pointers.Now;

        /// <summary>The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</summary>
        public IDefaultTapHandler? Target { get; } = screen.Entity.Scene!.RaycastTap(point);

        /// <summary>Whether the press has started a tool. A second click in the same place is then ignored. False again if the tool remains unused.</summary>
        public bool IsToolUse { get; private set; }

        /// <summary>Ends the press. Further calls have no effect. They come from ignored presses, which follow this one.</summary>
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
            Finish(isClick);
        }

        /// <summary>Waits until the panel is unlocked. Returns whether the press then still lasts, or was a click.</summary>
        async Task<bool> WaitForUnlock()
        {
            await Await.While(() => screen.Locked && !screen.IsDestroyed);
            // While another screen is open, nothing reports the end of the press, so the pointer may already be up.
            bool isHeldOrClick = _isClick.Task.IsCompleted ? _isClick.Task.Result : WorldController.Touch != null;
            return isHeldOrClick && screen is { active: true, IsLeaving: false };
        }

        /// <summary>Releases the tool. If the press has started none, a click acts on the world.</summary>
        void Finish(bool isClick)
        {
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
    }
}
