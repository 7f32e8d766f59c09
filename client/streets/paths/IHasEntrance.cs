using Corvane.World;

namespace Corvane.Streets;

/// <summary>A place with a way in of its own.</summary>
public interface IHasEntrance
{
    /// <summary>The point of the streets before the way in.</summary>
    CurvePoint GetCurvePoint(MovableMoveType moveType);
}
