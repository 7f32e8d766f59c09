namespace Corvane.Kit;

/// <summary>A round picture in a frame whose colour can change, for example to mark a chosen picture.</summary>
public interface IRinged
{
    /// <summary>The colour of the frame.</summary>
    Color Ring { set; }
}
