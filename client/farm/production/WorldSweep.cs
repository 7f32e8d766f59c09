using Corvane.World;

namespace Corvane.Gui.Farm;

public abstract partial class WorldToolScreen<T>
{
    /// <summary>One use of a tool, from taking it until its release. Applies the tool to the buildings that the pointer reaches.</summary>
    /// <param name="first">The selected building. The tool is usually used there first, even if the pointer passes other buildings earlier.</param>
    /// <param name="before">The previous sweep, or null. Its remaining work is done first.</param>
    /// <remarks>
    /// Buildings that the pointer passes on its way to the selected one have to wait until it is clear whether the player means them, too: always in a
    /// harvest, otherwise only if the pointer makes a detour to reach them. If the pointer returns to a building, the tool can be used there again.
    /// </remarks>
    sealed class WorldSweep(WorldToolScreen<T> screen, IFarmProductionTool tool, T first, WorldSweep? before)
    {
        /// <summary>The distance between the tested points of the pointer's path, in cells. A fast pointer passes several cells between two frames.</summary>
        const float Step = .2f;

        readonly IHarvestTool? _harvest = tool as IHarvestTool;
        readonly ToolQueue<T> _queue = new(tool, screen.OnApplied, before?._queue);

        /// <summary>The path of the pointer until the tool is used for the first time.</summary>
        readonly PointerPath _path = new(first);

        /// <summary>The buildings that the pointer passed before it reached the selected one.</summary>
        readonly List<T> _passed = [];

        /// <summary>Whether the player seems to mean the buildings in <see cref="_passed"/>. They are outlined then.</summary>
        bool _seemsToMeanPassed = tool is IHarvestTool;

        bool _hasReachedFirst;
        T? _underPointer;

        /// <summary>The last position of the pointer, in screen pixels.</summary>
        Vector2? _lastPoint;

        /// <summary>Whether the tool has been used on a building.</summary>
        public bool HasBegun { get; private set; }

        /// <summary>Whether <see cref="MoveTo"/> was called. If the tool was dragged out of the panel, the pointer has left the panel's area then.</summary>
        public bool HasMoved { get; private set; }

        /// <summary>Sets the position of the pointer without using the tool on the buildings in between.</summary>
        public void SkipTo(Vector2 point) => _lastPoint = point;

        /// <summary>Moves the pointer, and uses the tool on all buildings between its last position and this one.</summary>
        public void MoveTo(Vector2 point)
        {
            HasMoved = true;
            var world = WorldController.Instance!;
            var from = _lastPoint ?? point;
            _lastPoint = point;
            int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / Step);
            for (int i = 1; i <= steps; i++)
            {
                var position = Vector2.Lerp(from, point, i / (float)steps);
                if (!HasBegun)
                    FollowPath(position);
                var entity = Find(position, tool);
                if (entity == _underPointer)
                    continue;
                _underPointer = entity;
                if (entity == null)
                    continue;
                screen.HideTip();
                Touch(entity);
            }
        }

        /// <summary>Extends the path, which begins where the pointer leaves the panel. Notices detours on the way to the selected building.</summary>
        void FollowPath(Vector2 position)
        {
            if (!_path.HasBegun && screen.panel.Rect.ContainsScreen(position))
                return;
            _path.Add(position);
            if (_seemsToMeanPassed || !_path.IsDetour(position, FieldSpace.FromWorld(first.Object.WorldPosition)))
                return;
            _seemsToMeanPassed = true;
            _passed.ForEach(passed => passed.SetOutline(true));
        }

        /// <summary>Called when the pointer has reached a building. Uses the tool there, or notes the building if the player may only be passing it.</summary>
        public void Touch(T entity)
        {
            if (entity == first)
            {
                _hasReachedFirst = true;
                Use(first);
                UsePassed();
            }
            else if (_hasReachedFirst)
            {
                UsePassed();
                Use(entity);
            }
            // A harvest can begin anywhere, as long as the barn has space for the products of the selected building, too.
            else if (screen.IsSelectedDone || _harvest?.HasRoomFor(entity, first) == true)
                Use(entity);
            else if (!_passed.Contains(entity))
            {
                _passed.Add(entity);
                if (_seemsToMeanPassed)
                    entity.SetOutline(true);
            }
        }

        /// <summary>Uses the tool on the passed buildings if the player probably means them. Also called when the tool is released.</summary>
        public void UsePassed()
        {
            if (!MeansPassed())
                return;
            _passed.ForEach(Use);
            _passed.Clear();
        }

        bool MeansPassed()
        {
            if (_harvest != null)
                return true;
            // The player releases the tool on another building, without having reached the selected one.
            if (!_hasReachedFirst)
                return _underPointer != null;
            // Either the pointer goes on to more buildings, or its path still isn't straight when its end is known. The player may aim at the building's edge.
            bool goesOn = _underPointer != null && _underPointer != first;
            return _seemsToMeanPassed && (goesOn || _path.HasDetour(WorldController.Instance!.ScreenToFieldPos(_lastPoint!.Value)));
        }

        void Use(T entity)
        {
            if (!HasBegun)
            {
                HasBegun = true;
                screen.ShowWorkLeft(tool);
            }
            if (screen.CanUseToolOn(entity))
                _queue.Add(entity);
        }
    }
}
