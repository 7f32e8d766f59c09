namespace Corvane.Network;

/// <summary>Where the client runs, as statistics name it.</summary>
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
