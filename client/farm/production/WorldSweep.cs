using Corvane.World;

namespace Corvane.Gui.Farm;

// Uses a tool on the buildings that the pointer reaches. One building is selected: the panel with the tools is open for it.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>Whether the player can begin with any building. Otherwise, buildings that the pointer passes before the selected one usually wait.</summary>
    protected abstract bool CanBeginAnywhere { get; }

    /// <summary>Returns whether the tool may be used on a building. Called once before each use, so that overrides can note the building.</summary>
    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Called after each attempt to use a tool on a building. The result can be false even after a success, such as removing a tree.</summary>
    void OnApplied(bool isSuccess)
    {
        HideTip();
        if (isSuccess)
            dragItem.Swing();
        // The player may have released the tool before answering a question about missing items. Only now is it known whether any work is left.
        if (!DragActive && active)
            ContinueOrClose(isDone: !HasWork);
    }

    /// <summary>One use of a tool, from taking it until its release. Decides which buildings the player means, and uses the tool on them.</summary>
    /// <param name="after">The previous use, or null. Buildings that are still waiting for its tool come first.</param>
    /// <remarks>
    /// The player means the selected building, and all that the pointer reaches after it. Buildings that the pointer passes before may only be in its way,
    /// so they wait. The player means them, too, if the pointer has made a detour to reach them, or if the tool is released on one of them without
    /// reaching the selected building. If the pointer returns to a building, the tool can be used there again.
    /// </remarks>
    sealed class WorldSweep(WorldToolScreen<T> screen, IFarmProductionTool tool, T selected, WorldSweep? after)
    {
        /// <summary>The distance between the tested points of the pointer's path, in cells. A fast pointer passes several cells between two frames.</summary>
        const float Step = .2f;

        readonly ToolQueue<T> _queue = new(tool, screen.OnApplied, after?._queue);

        /// <summary>The path of the pointer from the panel to the first building on which the tool is used.</summary>
        readonly PointerPath _path = new(selected);

        /// <summary>The buildings that wait, because the pointer passed them before it reached the selected one.</summary>
        readonly List<T> _passed = [];

        Stage _stage;

        /// <summary>The building under the pointer. Null if there is none that needs the tool.</summary>
        T? _underPointer;

        /// <summary>The position from which the next movement counts, in screen pixels. At first, the tool's tile or the pressed building.</summary>
        Vector2 _lastPoint = screen.ToolPosition;

        /// <summary>How far the pointer has come: not yet out of the panel, on its way to the selected building, or there and possibly beyond.</summary>
        enum Stage { InPanel, OnTheWay, Arrived }

        /// <summary>Whether the tool has reached a building that the player means.</summary>
        public bool HasUsedTool { get; private set; }

        /// <summary>Moves the pointer, and uses the tool on the buildings between its last position and this one, unless the panel covers them.</summary>
        public void MoveTo(Vector2 point)
        {
            // A press that began on a building also continues behind the panel.
            bool isOverPanel = screen.IsDraggedOut && screen.panel.Rect.ContainsScreen(point);
            if (_stage == Stage.InPanel && !isOverPanel)
                _stage = Stage.OnTheWay;
            // A visible panel covers buildings. Behind a hidden one, the tool works after leaving the panel's area once. Before, the player can put it back.
            if (isOverPanel && screen.IsPanelShown)
                _lastPoint = point;
            else if (_stage != Stage.InPanel)
                SweepTo(point);
        }

        void SweepTo(Vector2 point)
        {
            var world = WorldController.Instance!;
            var from = _lastPoint;
            _lastPoint = point;
            int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / Step);
            for (int i = 1; i <= steps; i++)
                PassOver(Vector2.Lerp(from, point, i / (float)steps));
            // Outlines the passed buildings as soon as the player seems to mean them, too. The screen removes all outlines when it closes.
            if (tool is IHarvestTool || _path.HasDetour)
                _passed.ForEach(passed => passed.SetOutline(true));
        }

        void PassOver(Vector2 position)
        {
            // The path begins where the pointer leaves the panel.
            if (!HasUsedTool && (_path.HasBegun || !screen.panel.Rect.ContainsScreen(position)))
                _path.Add(position);
            var before = _underPointer;
            _underPointer = FindBuilding(position, tool);
            if (_underPointer == null || _underPointer == before)
                return;
            screen.HideTip();
            Touch(_underPointer);
        }

        /// <summary>Uses the tool on a building, or lets the building wait if it may only be in the pointer's way.</summary>
        public void Touch(T entity)
        {
            if (entity == selected)
            {
                _stage = Stage.Arrived;
                Use(selected);
                UsePassed(areMeant: IsHereByDetour());
            }
            else if (_stage == Stage.Arrived)
            {
                // If the pointer goes on after a detour, the player means the passed buildings, too.
                UsePassed(areMeant: _path.HasDetour);
                Use(entity);
            }
            else if (screen.CanBeginAnywhere || HasRoomForBoth(entity))
                Use(entity);
            else if (!_passed.Contains(entity))
                _passed.Add(entity);
        }

        /// <summary>Called when the player releases a dragged tool. Uses it on the passed buildings if the player means them or is harvesting.</summary>
        /// <remarks>A tool that hasn't reached the selected building is meant for the passed ones, unless the player drops it on the ground.</remarks>
        public void Release() => UsePassed(areMeant: _stage == Stage.Arrived ? IsHereByDetour() : _underPointer != null);

        /// <summary>Returns whether this is a harvest and the barn has space for the products of a building and of the selected one.</summary>
        bool HasRoomForBoth(T entity) => tool is IHarvestTool harvest && harvest.HasRoomFor(entity, selected);

        /// <summary>Returns whether the player has made a detour to the point where the pointer is now.</summary>
        /// <remarks>A path that leads straight to the edge of the selected building can be a detour to its middle. That isn't enough.</remarks>
        bool IsHereByDetour() => _path.HasDetour && _path.HasDetourTo(WorldController.Instance!.ScreenToFieldPos(_lastPoint));

        void UsePassed(bool areMeant)
        {
            // In a harvest, buildings only wait to leave space in the barn for the products of the selected one.
            if (!areMeant && tool is not IHarvestTool)
                return;
            _passed.ForEach(Use);
            _passed.Clear();
        }

        void Use(T entity)
        {
            if (!HasUsedTool)
            {
                HasUsedTool = true;
                screen.ShowWorkLeft(tool);
            }
            if (screen.CanUseToolOn(entity))
                _queue.Add(entity);
        }
    }
}
