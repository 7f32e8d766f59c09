namespace Engine;

/// <summary>Registers a builder of objects under its asset name. In code, call the builder itself: <c>new ToolView()</c>, <c>Mill.Build(look)</c>.</summary>
/// <remarks>
/// Goes on a component class with a constructor without arguments, or on a static method that returns a component or a task of one.
/// The method may take one record: a pack's JSON entry <c>{ "template": "Mill", "data": { ... } }</c> names the builder and fills the record.
/// Without a name it registers all classes below the one that bears it, each under its own name.
/// Two builders of one name, or a record that doesn't fit, is an error at start or load, with the names.
/// </remarks>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class TemplateAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}
