using Corvane.World;

namespace Corvane.Farm;

/// <summary>The fences around an area of the farm, one on each side. All stand until somebody says otherwise.</summary>
public sealed class ExpansionFenceController : Component
{
    /// <summary>From the border, on that side of it where nothing of the player's can stand.</summary>
    const float Distance = .3f;

    readonly SceneObject[] _fences = [new("top"), new("right"), new("bottom"), new("left")];
    readonly Vector2Int _size;
    readonly float _inset;
    readonly EntityView _entityView;

    /// <param name="size">Of the area, in cells. This object stands at its first cell.</param>
    /// <param name="isOpen">The player builds there, up to its edge.</param>
    public ExpansionFenceController(Vector2Int size, bool isOpen = false)
    {
        (_size, _inset) = (size, isOpen ? -Distance : Distance);
        _entityView = new(new SceneObject("fences") { Children = [.. _fences] });
        // Taps go to the land. Its box would also take those that are meant for the fields behind.
        _entityView.Object.Get<BoxCollider>()!.Enabled = false;
        Children = [_entityView];
    }

    /// <summary>As the player sees the area.</summary>
    public enum FencePosition
    {
        TOP = 0,
        RIGHT = 1,
        BOTTOM = 2,
        LEFT = 3,
    }

    /// <summary>The land behind it is closed, and lies in the shade.</summary>
    public bool UnderVignette { set => _entityView.underVignette = value; }

    public void SetFenceVisible(FencePosition side, bool visible) => _fences[(int)side].Active = visible;

    protected override void OnCreate() => Build().Forget();

    async Task Build()
    {
        var post = await App.Assets.LoadAsync<Model>("fencePost");
        var rail = await App.Assets.LoadAsync<Model>("fenceRail");
        if (IsDestroyed)
            return;
        Vector2 near = new(_inset), far = _size.ToVector2() - near;
        BuildSide(FencePosition.TOP, near, new(far.X, near.Y));
        BuildSide(FencePosition.RIGHT, new(far.X, near.Y), far);
        BuildSide(FencePosition.BOTTOM, new(near.X, far.Y), far);
        BuildSide(FencePosition.LEFT, near, new(near.X, far.Y));

        void BuildSide(FencePosition side, Vector2 from, Vector2 to)
        {
            float length = Vector2.Distance(from, to);
            int rails = Math.Max(1, (int)MathF.Round(length));
            for (int i = 0; i <= rails; i++)
            {
                Place(post, from, to, i / (float)rails, side);
                if (i < rails)
                    Place(rail, from, to, i / (float)rails, side).Scale = new(length / rails, 1, 1);
            }
        }
    }

    SceneObject Place(Model model, Vector2 from, Vector2 to, float share, FencePosition side)
    {
        var thing = _fences[(int)side].AddChild(model.Build());
        thing.Position = FieldSpace.ToWorld(Vector2.Lerp(from, to, share));
        thing.Angles = new(0, side is FencePosition.LEFT or FencePosition.RIGHT ? 90 : 0, 0);
        return thing;
    }
}
