/*
 * Scans the given assemblies once, in the constructor, and fills a dictionary from template name
 * to the class or method behind it. Types and their declared methods all go through Add, which
 * skips those without a name and throws if a name is taken. After that, the dictionary is only
 * read.
 */
using System.Reflection;

namespace Engine;

/// <summary>All classes and methods that are registered with <see cref="TemplateAttribute"/>, by their names.</summary>
sealed class TemplateRegistry
{
    /// <summary>
    /// DeclaredOnly stops an inherited instance method from turning up again under a subclass,
    /// where its name would clash with itself.
    /// </summary>
    const BindingFlags AnyMethod = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, Template> _templates = [];

    public TemplateRegistry(IEnumerable<Assembly> assemblies)
    {
        // Without Distinct, an assembly that is listed twice would clash with itself.
        foreach (var type in assemblies.Distinct().SelectMany(assembly => assembly.GetTypes()))
        {
            // An explicit name isn't inherited: a subclass of a class with [Template("Mill")] gets
            // null here unless it has its own attribute.
            Add(type, type.GetCustomAttribute<TemplateAttribute>(inherit: false)?.Name ?? FamilyNameOf(type));
            foreach (var method in type.GetMethods(AnyMethod))
                Add(method, method.GetCustomAttribute<TemplateAttribute>(inherit: false)?.Name);
        }
    }

    public IEnumerable<string> Names => _templates.Keys;

    public Template? Find(string name) => _templates.GetValueOrDefault(name);

    void Add(MemberInfo source, string? name)
    {
        if (name == null)
            return;
        var template = new Template(name, source);
        if (!_templates.TryAdd(template.Name, template))
            throw new InvalidOperationException(
                $"Template '{template.Name}' is declared on both {Describe(_templates[template.Name].Source)} and {Describe(source)}.");
    }

    /// <summary>Returns the name of the class if its <see cref="TemplateAttribute"/>, own or inherited, contains no name. Otherwise null.</summary>
    static string? FamilyNameOf(Type type) =>
        !type.IsAbstract && !type.ContainsGenericParameters && type.GetCustomAttribute<TemplateAttribute>(inherit: true) is { Name: null } ? type.Name : null;

    static string Describe(MemberInfo source) => source is Type ? source.Name : $"{source.DeclaringType!.Name}.{source.Name}";
}
