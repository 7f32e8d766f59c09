using System.Reflection;

namespace Corvane;

/// <summary>Finds an assembly's dependents: all loaded assemblies that refer to it.</summary>
public static class ProjectAssemblies
{
    /// <summary>Returns the assembly and all loaded assemblies that refer to it, directly or indirectly. Each comes after those that it refers to.</summary>
    public static List<Assembly> ReferringTo(Assembly start)
    {
        var loaded = LoadedAssemblies();
        return InOrderOfDependency(loaded, ReferringNames(loaded, start.GetName().Name!))
            .ConvertAll(name => loaded[name].assembly);
    }

    /// <summary>
    /// Returns all loaded assemblies by name, each with the names of the assemblies that it refers to. If two assemblies
    /// have the same name, returns only the second.
    /// </summary>
    static OrderedDictionary<string, (Assembly assembly, HashSet<string> references)> LoadedAssemblies()
    {
        var loaded = new OrderedDictionary<string, (Assembly, HashSet<string>)>();
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            loaded[assembly.GetName().Name!] = (assembly, [.. assembly.GetReferencedAssemblies().Select(name => name.Name!)]);
        return loaded;
    }

    static List<string> ReferringNames(
        OrderedDictionary<string, (Assembly assembly, HashSet<string> references)> loaded, string start)
    {
        List<string> found = [start];
        for (int i = 0; i < found.Count; i++)
            foreach (var (name, entry) in loaded)
                if (entry.references.Contains(found[i]) && !found.Contains(name))
                    found.Add(name);
        return found;
    }

    static List<string> InOrderOfDependency(
        OrderedDictionary<string, (Assembly assembly, HashSet<string> references)> loaded, List<string> names)
    {
        List<string> ordered = [];
        while (names.Count > 0)
        {
            int next = names.FindIndex(name => !names.Any(loaded[name].references.Contains));
            if (next < 0)
            {
                ordered.AddRange(names);
                break;
            }
            ordered.Add(names[next]);
            names.RemoveAt(next);
        }
        return ordered;
    }
}
