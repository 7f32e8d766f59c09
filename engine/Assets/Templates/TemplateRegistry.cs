using System.Reflection;

namespace Engine;

/// <summary>All builders that bear a <see cref="TemplateAttribute"/>.</summary>
sealed class TemplateRegistry
{
    const BindingFlags AnyMethod = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, Template> _templates = [];

    public TemplateRegistry(IEnumerable<Assembly> assemblies)
    {
        foreach (var type in assemblies.Distinct().SelectMany(assembly => assembly.GetTypes()))
        {
            Add(type);
            foreach (var method in type.GetMethods(AnyMethod))
                Add(method);
        }
    }

    public IEnumerable<string> Names => _templates.Keys;

    public Template? Find(string name) => _templates.GetValueOrDefault(name);

    void Add(MemberInfo source)
    {
        if (source.GetCustomAttribute<TemplateAttribute>(inherit: false) is not { } attribute)
            return;
        var template = new Template(attribute.Name, source);
        if (!_templates.TryAdd(template.Name, template))
            throw new InvalidOperationException($"Template '{template.Name}' stands on both {Describe(_templates[template.Name].Source)} and {Describe(source)}.");
    }

    static string Describe(MemberInfo source) => source is Type ? source.Name : $"{source.DeclaringType!.Name}.{source.Name}";
}
