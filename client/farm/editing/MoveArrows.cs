using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows that the player is moving an entity: balloons carry it, its new cells are marked, and arrows point in all four directions.</summary>
public sealed class MoveArrows : Component, IUpdate
{
    /// <summary>How high the balloons lift the entity, how long that takes, and how far it then sways up and down. In world units and seconds.</summary>
    const float Height = .6f, RiseTime = .2f, Sway = .05f;

    /// <summary>The height of the marks above the ground. It is enough to show them on top of the soil of fields.</summary>
    const float OverSoil = .12f;

    /// <summary>The distance between the entity's cells and an arrow, the length of an arrow, and how far the arrow moves back and forth, in cells.</summary>
    const float ArrowGap = .6f, ArrowLength = 1.1f, ArrowSway = .2f;

    static readonly Color Fits = Color.Hex(0xE4FF9A), Refused = Color.Hex(0xE2574C);
    static readonly ShaderValueName Tint = "_Color";

    /// <summary>The balloons that carry the entity: their positions, relative to the centre of the entity's upper side, and their colours.</summary>
    static readonly (Vector3 Place, int Color)[] Balloons =
    [
        (new(-.6f, .75f, -.25f), 0xE2574C),
        (new(.1f, 1.3f, .4f), 0xF5B134),
        (new(.65f, .8f, -.4f), 0x4C9BD6)
    ];

    readonly PlayerEntityBehaviour _entity;
    readonly Component _fits, _refused;
    readonly (SceneObject Arrow, Vector3 Direction)[] _arrows;
    readonly SceneObject _balloons = new("Balloons");

    /// <summary>The original positions of the entity's child objects, to which they return when the player puts the entity down.</summary>
    readonly Dictionary<SceneObject, Vector3> _positions = [];

    Vector3 _lastPosition, _lag;
    float _time;

    MoveArrows(PlayerEntityBehaviour entity)
    {
        _entity = entity;
        _lastPosition = entity.Object.WorldPosition;
        int width = (int)entity.Data.sizeX, depth = (int)entity.Data.sizeY;
        // The arrows start at the corner of the entity's cells, but its object is in their centre.
        Object.Position = new Vector3(0, OverSoil, 0) - FieldSpace.ToWorld(new(width / 2f, depth / 2f));
        (_fits, _refused) = (GroundMarks.Cells(new(0, 0, width, depth), Fits), GroundMarks.Cells(new(0, 0, width, depth), Refused));
        _arrows = [.. new[] { new Vector2(-1, 0), new(1, 0), new(0, -1), new(0, 1) }.Select(direction =>
        {
            var side = (new Vector2(width, depth) + new Vector2(width, depth) * direction) / 2 + direction * ArrowGap;
            return (GroundMarks.Arrow(side, direction, Color.White, ArrowLength).Object, FieldSpace.ToWorld(direction));
        })];
        Children = [_fits, _refused, .. _arrows.Select(arrow => arrow.Arrow), _balloons];
        _balloons.Position = -Object.Position;
        SetCanPlace(true);
        TieBalloons().Forget();
    }

    /// <summary>Shows or removes the balloons, marks and arrows of an entity that the player is moving.</summary>
    public static void SetEditing(PlayerEntityBehaviour entity, bool value)
    {
        // The entity may still be sinking to the ground after the previous move.
        entity.Landing?.Complete();
        if (value)
            entity.Object.AddChild(new MoveArrows(entity));
        else
            entity.Object.GetBelow<MoveArrows>()?.Detach();
    }

    /// <summary>Returns whether a position is on one of the arrows, or between an arrow and the entity's cells.</summary>
    public static bool HasArrowAt(RectInt cells, Vector2 at)
    {
        const float Reach = ArrowGap + ArrowSway + ArrowLength, HalfWidth = ArrowLength / 2;
        var ground = cells.ToFloatRect();
        var (offset, half) = (Vector2.Abs(at - ground.Center), ground.Size / 2);
        return offset.X < half.X + Reach && offset.Y < HalfWidth || offset.Y < half.Y + Reach && offset.X < HalfWidth;
    }

    public void SetCanPlace(bool value) => (_fits.Object.Active, _refused.Object.Active) = (value, !value);

    public void Update()
    {
        _time += App.Clock.Delta;
        float beat = (MathF.Sin(4 * _time) + 1) / 2;
        foreach (var (arrow, direction) in _arrows)
            arrow.Position = direction * ArrowSway * beat;
        // The entity jumps from cell to cell. The lag makes its visible parts follow smoothly.
        _lag += _lastPosition - _entity.Object.WorldPosition;
        _lastPosition = _entity.Object.WorldPosition;
        _lag *= MathF.Exp(-25 * App.Clock.Delta);
        Lift(MathF.Min(_time / RiseTime, 1) * Height + Sway * beat);
    }

    /// <summary>Lifts all visible parts of the entity, such as the animals of a pen, to a height above the ground.</summary>
    void Lift(float height)
    {
        var shift = _lag + new Vector3(0, height, 0);
        _balloons.WorldPosition = _entity.Object.WorldPosition + shift;
        foreach (var part in _entity.Object.Children)
            if (part != Object)
            {
                _positions.TryAdd(part, part.Position);
                part.WorldPosition = _entity.Object.ToWorld(_positions[part]) + shift;
            }
    }

    /// <summary>Lowers the entity to the ground while the balloons that carried it fly away. Destroys this component.</summary>
    void Detach()
    {
        (SceneObject Part, Vector3 From, Vector3 To)[] parts = [.. _positions.Where(part => !part.Key.IsDestroyed)
            .Select(part => (part.Key, part.Key.Position, part.Value))];
        _entity.Landing = _entity.Animate(
            0, 1, .3f, progress => Array.ForEach(parts, part => part.Part.Position = Vector3.Lerp(part.From, part.To, progress)), Ease.OutQuad);
        if (_entity.Object.Parent is { } land && _balloons.GetBelow<LineRenderer>() is { } rope)
        {
            land.AddChild(_balloons, keepWorldTransform: true);
            var start = _balloons.Position;
            rope.Animate(0, 1, 1.2f, progress => _balloons.Position = start + new Vector3(0, 9 * progress, 0), Ease.InQuad).OnEnd(_ => _balloons.Destroy());
        }
        this.DestroyObject();
    }

    async Task TieBalloons()
    {
        float roof = _entity.View!.Bounds.Max.Y;
        foreach (var (position, color) in Balloons)
        {
            var balloon = await App.Assets.BuildAsync("balloon");
            if (_balloons.IsDestroyed)
            {
                balloon.Destroy();
                return;
            }
            balloon.Position = position with { Y = roof + position.Y };
            balloon.Scale = new(1.7f);
            var paint = new RenderGroup();
            balloon.Add(paint);
            paint.Values.Set(Tint, Color.Hex(color));
            var rope = new LineRenderer { Width = .035f, Colors = Color.White };
            rope.SetPoints([new(0, roof - .15f, 0), balloon.Position + new Vector3(0, .4f, 0)]);
            _balloons.AddChild(balloon);
            _balloons.AddChild(rope);
        }
    }
}
