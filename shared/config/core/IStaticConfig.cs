namespace Corvane;

/// <summary>A record whose class has static state. The state is cleared before a new configuration is loaded.</summary>
public interface IStaticConfig
{
    void ClearInstance();
}

/// <summary>A record that is the only one of its class.</summary>
public interface ISingletonConfig : IStaticConfig;
