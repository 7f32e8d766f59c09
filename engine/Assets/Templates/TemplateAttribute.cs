namespace Engine;

/// <summary>Registers a class or method that builds objects, so that packs can refer to it by name. Code calls it directly: <c>new ToolView()</c>.</summary>
/// <remarks>
/// <para>Use the attribute on a component class whose constructor has no parameters, or on a static method that returns a component or a task with one.</para>
/// <para>The method may have a parameter with data. A pack then names the method and contains the data: <c>{ "template": "Mill", "data": { ... } }</c>.</para>
/// <para>On a class, the name can be left out. The class and all its subclasses are then registered under their own names. Methods need a name.
/// If two builders have the same name, the app doesn't start.</para>
/// </remarks>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class TemplateAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}
