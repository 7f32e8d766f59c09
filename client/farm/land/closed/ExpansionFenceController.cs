using Corvane.World;

namespace Corvane.Farm;

/// <summary>The fences around a piece of the farm's land, one on each side. All are visible until <see cref="SetFenceVisible"/> hides them.</summary>
public sealed class ExpansionFenceController : Component
{
    /// <summary>The distance between a fence and the land's border, in cells. The fence is on the side of the border where the player can't build.</summary>
    const float Distance = .3f;

    readonly SceneObject[] _fences = [new("top"), new("right"), new("bottom"), new("left")];
    readonly Vector2Int _size;
    readonly float _inset;
    readonly EntityView _entityView;

    /// <param name="size">The size of the land, in cells. This object must be at the land's corner with the smallest coordinates.</param>
    /// <param name="isOpen">Whether the player can build on the land. The fences are outside its border then, otherwise inside.</param>
    public ExpansionFenceController(Vector2Int size, bool isOpen = false)
    {
        _size = size;
        _inset = isOpen ? -Distance : Distance;
        _entityView = new(new SceneObject("fences") { Children = [.. _fences] });
        // This box surrounds all fences, so it would also receive clicks on the fields behind them.
        _entityView.Object.Get<BoxCollider>()!.Enabled = false;
        Children = [_entityView];
    }

    /// <summary>The sides of a piece of land. On the screen, they are turned by 45 degrees: TOP is at the upper right, RIGHT at the lower right.</summary>
    public enum FencePosition
    {
        TOP = 0,
        RIGHT = 1,
        BOTTOM = 2,
        LEFT = 3,
    }

    /// <summary>Whether the fences are darkened, like the closed land to which they belong.</summary>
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
