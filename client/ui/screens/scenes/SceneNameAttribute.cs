namespace Corvane.Gui;

/// <summary>The scene that holds the screen. By default it is called like the screen's class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneNameAttribute(string name) : Attribute
{
    public string name { get; } = name;
}
