namespace Corvane;

/// <summary>Moving things that code names directly.</summary>
public class CommonMovables
{
    /// <summary>The delivery scooter.</summary>
    public MovableEntityData vespa = null!;
}
