namespace Corvane.Network;

/// <summary>The platforms on which the client can run. Analytics use these names.</summary>
[Flags]
public enum AppPlatform
{
    Unknown = 0,
    Editor = 1,
    iOS = 2,
    Android = 4,
    Mobile = iOS | Android,
    CLI = 8,
    Any = 255,
}
