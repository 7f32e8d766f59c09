using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows that the player is moving an entity: balloons carry it, its new cells are marked, and arrows point in all four directions.</summary>
public sealed class MoveArrows : Component, IUpdate
{
    /// <summary>The distance between the entity's cells and an arrow, the length of an arrow, and how far the arrow moves back and forth, in cells.</summary>
    const float ArrowGap = .6f, ArrowLength = 1.1f, ArrowSway = .2f;

    /// <summary>How high the balloons lift the entity, how long that takes, and how far it then sways with the arrows. In world units and seconds.</summary>
    const float Height = .6f, RiseTime = .2f, Sway = .05f;

    /// <summary>The marks on the entity's cells: green if it can be put down there, otherwise red.</summary>
    readonly Component _fits, _refused;

    readonly (SceneObject Arrow, Vector3 Direction)[] _arrows;
    readonly EntityBalloons _balloons;
    float _time;

    MoveArrows(PlayerEntityBehaviour entity)
    {
        var cells = new RectInt(0, 0, (int)entity.Data.sizeX, (int)entity.Data.sizeY);
        var size = cells.ToFloatRect().Size;
        // The marks start at the corner of the entity's cells, but its object is in their centre. At this height, they are visible on the soil of fields.
        Object.Position = new Vector3(0, .12f, 0) - FieldSpace.ToWorld(size / 2);
        _fits = GroundMarks.Cells(cells, Color.Hex(0xE4FF9A));
        _refused = GroundMarks.Cells(cells, Color.Hex(0xE2574C));
        _arrows = [CreateArrow(size, new(-1, 0)), CreateArrow(size, new(1, 0)), CreateArrow(size, new(0, -1)), CreateArrow(size, new(0, 1))];
        _balloons = new(entity) { Object = { Position = -Object.Position } };
        Children = [_fits, _refused, .. _arrows.Select(arrow => arrow.Arrow), _balloons];
        SetCanPlace(true);
    }

    /// <summary>Shows or removes the balloons, marks and arrows of an entity that the player is moving.</summary>
    public static void SetEditing(PlayerEntityBehaviour entity, bool value)
    {
        // The entity may still be sinking to the ground after the previous move.
        entity.Landing?.Complete();
        if (value)
            entity.Object.AddChild(new MoveArrows(entity));
        else if (entity.Object.GetBelow<MoveArrows>() is { } arrows)
        {
            arrows._balloons.Release();
            arrows.DestroyObject();
        }
    }

    /// <summary>Returns whether a position is on one of the arrows, or between an arrow and the entity's cells.</summary>
    public static bool HasArrowAt(RectInt cells, Vector2 at)
    {
        const float reach = ArrowGap + ArrowSway + ArrowLength, halfWidth = ArrowLength / 2;
        var ground = cells.ToFloatRect();
        var (offset, half) = (Vector2.Abs(at - ground.Center), ground.Size / 2);
        return offset.X < half.X + reach && offset.Y < halfWidth || offset.Y < half.Y + reach && offset.X < halfWidth;
    }

    public void SetCanPlace(bool value) => (_fits.Object.Active, _refused.Object.Active) = (value, !value);

    public void Update()
    {
        _time += App.Clock.Delta;
        float beat = (MathF.Sin(4 * _time) + 1) / 2;
        foreach (var (arrow, direction) in _arrows)
            arrow.Position = direction * ArrowSway * beat;
        _balloons.Carry(MathF.Min(_time / RiseTime, 1) * Height + Sway * beat);
    }

    /// <summary>Creates an arrow that points away from the middle of one side of the entity's cells.</summary>
    static (SceneObject Arrow, Vector3 Direction) CreateArrow(Vector2 size, Vector2 direction)
    {
        var middleOfSide = (size + size * direction) / 2;
        return (GroundMarks.Arrow(middleOfSide + direction * ArrowGap, direction, Color.White, ArrowLength).Object, FieldSpace.ToWorld(direction));
    }
}
