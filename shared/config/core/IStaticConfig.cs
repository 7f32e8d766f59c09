namespace Corvane;

/// <summary>A configuration item that keeps class-wide state, which a reload must drop.</summary>
public interface IStaticConfig
{
    void ClearInstance();
}

/// <summary>The only item of its class.</summary>
public interface ISingletonConfig : IStaticConfig;
