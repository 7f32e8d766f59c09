using Corvane.World;

namespace Corvane.Gui.Farm;

// Uses a tool on the buildings that the pointer reaches. WorldSweep follows the pointer. SweepTargets decides which buildings the player means, and which
// are only in the way, such as those between the panel and the selected building. ToolQueue uses the tool on one building after the other.
// So a building can wait twice: in SweepTargets until it is clear that the player means it, and then in ToolQueue for its turn.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>Whether the player can begin with any building. Otherwise, buildings that the pointer passes before the selected one usually wait.</summary>
    protected abstract bool CanBeginAnywhere { get; }

    /// <summary>Called before a tool is used on a building. Returns false if it mustn't be used there.</summary>
    protected virtual bool TryBeginUse(T entity) => true;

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

    /// <summary>One use of a tool, until its release. Finds the buildings under the pointer, and uses the tool on those that the player means.</summary>
    /// <param name="after">The previous use, or null. Buildings that are still in its queue come first.</param>
    sealed class WorldSweep(WorldToolScreen<T> screen, IFarmProductionTool tool, T selected, WorldSweep? after)
    {
        /// <summary>The distance between the tested points of the pointer's path, in cells. A fast pointer passes several cells between two frames.</summary>
        const float Step = .2f;

        readonly ToolQueue<T> _queue = new(tool, screen.OnApplied, after?._queue);
        readonly SweepTargets<T> _targets = new(tool, selected);

        /// <summary>The building under the pointer. Null if there is none that needs the tool.</summary>
        T? _underPointer;

        /// <summary>The position from which the next movement counts, in screen pixels. At first, the tool's tile or the pressed building.</summary>
        Vector2 _lastPoint = screen.ToolPosition;

        /// <summary>Whether the pointer has been outside the panel's area. Before that, the player can put the tool back.</summary>
        bool _hasLeftPanel;

        /// <summary>Whether the tool has reached a building that the player means.</summary>
        public bool HasUsedTool { get; private set; }

        /// <summary>Moves the pointer, and uses the tool on the buildings between its last position and this one, unless the panel covers them.</summary>
        public void MoveTo(Vector2 point)
        {
            // A press that began on a building also continues behind the panel.
            bool isOverPanel = screen.IsDraggedOut && screen.panel.Rect.ContainsScreen(point);
            _hasLeftPanel |= !isOverPanel;
            // Compost leaves the panel visible, so that it covers buildings. Other tools hide it, and then also work in its area after leaving it once.
            bool isCovered = isOverPanel && screen.IsPanelShown;
            if (isCovered)
                _lastPoint = point;
            else if (_hasLeftPanel)
                SweepTo(point);
        }

        /// <summary>Uses the tool on a building that was reached, and on waiting ones, if the player means them. Otherwise, they wait.</summary>
        public void Touch(T entity) => Use(_targets.Reach(entity, _lastPoint, screen.CanBeginAnywhere));

        /// <summary>Called when the player releases the tool. Uses it on the buildings that wait in <see cref="_targets"/>, if the player means them.</summary>
        public void Release() => Use(_targets.Release(_lastPoint, isOverBuilding: _underPointer != null));

        void SweepTo(Vector2 point)
        {
            var world = WorldController.Instance!;
            var from = _lastPoint;
            _lastPoint = point;
            int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / Step);
            for (int i = 1; i <= steps; i++)
                PassOver(Vector2.Lerp(from, point, i / (float)steps));
            // The screen removes all outlines when it closes.
            foreach (var entity in _targets.Likely)
                entity.SetOutline(true);
        }

        void PassOver(Vector2 position)
        {
            if (!HasUsedTool)
                _targets.Path.Add(position, isOverPanel: screen.panel.Rect.ContainsScreen(position));
            var before = _underPointer;
            _underPointer = FindBuilding(position, tool);
            if (_underPointer == null || _underPointer == before)
                return;
            screen.HideTip();
            Touch(_underPointer);
        }

        void Use(IEnumerable<T> entities)
        {
            foreach (var entity in entities)
            {
                if (!HasUsedTool)
                {
                    HasUsedTool = true;
                    screen.ShowWorkLeft(tool);
                }
                if (screen.TryBeginUse(entity))
                    _queue.Add(entity);
            }
        }
    }
}
