namespace Corvane.Gui;

/// <summary>The name of the scene that contains the screen. By default, it is the name of the screen's class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneNameAttribute(string name) : Attribute
{
    public string name { get; } = name;
}
