namespace Corvane;

/// <summary>The vehicles that code refers to directly.</summary>
public class CommonMovables
{
    /// <summary>The delivery scooter.</summary>
    public MovableEntityData vespa = null!;
}
