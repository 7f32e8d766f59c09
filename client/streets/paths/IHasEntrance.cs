using Corvane.World;

namespace Corvane.Streets;

/// <summary>An entity that vehicles reach through an entrance.</summary>
public interface IHasEntrance
{
    /// <summary>Returns the point of the streets in front of the entrance.</summary>
    CurvePoint GetCurvePoint(MovableMoveType moveType);
}
