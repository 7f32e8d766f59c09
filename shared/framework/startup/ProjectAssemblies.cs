using System.Reflection;

namespace Corvane;

/// <summary>Finds the program's own assemblies: one that they all know, and every loaded one that refers to it.</summary>
public static class ProjectAssemblies
{
    /// <summary>The given assembly first, and each other one after those that it refers to.</summary>
    public static List<Assembly> ReferringTo(Assembly start)
    {
        var loaded = LoadedAssemblies();
        return InOrderOfDependency(loaded, ReferringNames(loaded, start.GetName().Name!))
            .ConvertAll(name => loaded[name].assembly);
    }

    /// <summary>A second assembly of the same name replaces the first.</summary>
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
