namespace Corvane;

/// <summary>Would request permissions from the operating system, but the desktop game needs none.</summary>
public static class Permissions
{
    public static Task Init() => Task.CompletedTask;
}
