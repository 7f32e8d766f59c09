using Corvane.World;

namespace Corvane.Gui.Farm;

// Uses a tool on the buildings that the pointer reaches. One building is selected: the panel with the tools is open for it.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>Whether the player can begin with any building. Otherwise, buildings that the pointer passes before the selected one have to wait.</summary>
    protected abstract bool CanBeginAnywhere { get; }

    /// <summary>Returns whether the tool may be used on a building. Called once before each use, so that overrides can note the building.</summary>
    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Called after each attempt to use a tool on a building, with true if it was successful.</summary>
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
    /// so they wait until it is clear whether the player means them, too. If the pointer returns to a building, the tool can be used there again.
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

        bool _hasLeftPanel, _hasReachedSelected;
        T? _underPointer;

        /// <summary>The position from which the next movement counts, in screen pixels. At first, the tool's tile or the pressed building.</summary>
        Vector2 _lastPoint = screen.ToolPosition;

        /// <summary>Whether the tool has been used on a building.</summary>
        public bool HasUsedTool { get; private set; }

        /// <summary>Moves the pointer, and uses the tool on the buildings between its last position and this one, unless the panel covers them.</summary>
        public void MoveTo(Vector2 point)
        {
            // A press that began on a building also continues behind the panel.
            bool isOverPanel = screen.IsDraggedOut && screen.panel.Rect.ContainsScreen(point);
            _hasLeftPanel = _hasLeftPanel || !isOverPanel;
            // A visible panel covers buildings. Behind a hidden one, the tool works after leaving the panel's area once. Before, the player can put it back.
            if (isOverPanel && screen.IsPanelShown)
                _lastPoint = point;
            else if (_hasLeftPanel)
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

        /// <summary>Called when the pointer has reached a building. Uses the tool there, or lets the building wait if it may only be in the way.</summary>
        public void Touch(T entity)
        {
            if (entity == selected)
            {
                _hasReachedSelected = true;
                Use(selected);
                UsePassed();
            }
            else if (_hasReachedSelected)
            {
                // If the pointer goes on after a detour, the player means the passed buildings, too.
                UsePassed();
                Use(entity);
            }
            else if (screen.CanBeginAnywhere || HasRoomForBoth(entity))
                Use(entity);
            else if (!_passed.Contains(entity))
                _passed.Add(entity);
        }

        /// <summary>Uses the tool on the passed buildings if the player means them. Also called when the tool is released.</summary>
        public void UsePassed()
        {
            if (!MeansPassed())
                return;
            _passed.ForEach(Use);
            _passed.Clear();
        }

        /// <summary>Returns whether this is a harvest and the barn has space for the products of a building and of the selected one.</summary>
        bool HasRoomForBoth(T entity) => tool is IHarvestTool harvest && harvest.HasRoomFor(entity, selected);

        /// <summary>Returns whether the player means the passed buildings, too. Asked at the selected building, at each later one and at the release.</summary>
        bool MeansPassed()
        {
            // In a harvest, buildings only wait to leave space in the barn for the products of the selected one.
            if (tool is IHarvestTool)
                return true;
            bool isOnAnother = _underPointer != null && _underPointer != selected;
            // The tool is released before it has reached the selected building. If it is dropped on the ground, it isn't used at all.
            if (!_hasReachedSelected)
                return isOnAnother;
            // If the pointer stays on the selected building, the player may have aimed at its edge. The path must then be a detour to this point, too.
            return _path.HasDetour && (isOnAnother || _path.HasDetourTo(WorldController.Instance!.ScreenToFieldPos(_lastPoint)));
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
