namespace Corvane;

/// <summary>A configuration item that keeps class-wide state, which a reload must drop.</summary>
public interface ISingletonConfig
{
    void ClearInstance();
}
