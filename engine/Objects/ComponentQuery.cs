namespace Engine;

/// <summary>Finds components without allocating memory. Don't change the tree in a loop over the results: loop over <see cref="ToArray"/> instead.</summary>
public readonly struct ComponentQuery<T> where T : class
{
    readonly SceneObject? _first, _top;
    readonly bool _inactive;

    /// <summary>Searches an object and all its descendants.</summary>
    internal ComponentQuery(SceneObject top, bool inactive)
    {
        _first = _top = top;
        _inactive = inactive;
    }

    /// <summary>Searches all objects of a scene.</summary>
    internal ComponentQuery(Scene scene, bool inactive)
    {
        _first = scene.RootItems.FirstFrom(0, inactive);
        _inactive = inactive;
    }

    public Enumerator GetEnumerator() => new(_first, _top, _inactive);

    public T[] ToArray()
    {
        var found = new List<T>();
        CopyTo(found);
        return [.. found];
    }

    /// <summary>Replaces the content of a list with the results. Allocates nothing if the list is large enough.</summary>
    public void CopyTo(List<T> list)
    {
        list.Clear();
        foreach (var component in this)
            list.Add(component);
    }

    internal T? First()
    {
        foreach (var component in this)
            return component;
        return null;
    }

    public struct Enumerator
    {
        readonly SceneObject? _top;
        readonly bool _inactive;
        SceneObject? _at;
        int _next;

        internal Enumerator(SceneObject? first, SceneObject? top, bool inactive)
        {
            _at = first;
            _top = top;
            _inactive = inactive;
        }

        public T Current { readonly get; private set; } = null!;

        public bool MoveNext()
        {
            while (_at != null)
            {
                var components = _at.ComponentItems;
                while (_next < components.Count)
                {
                    if (components[_next++] is not T found)
                        continue;
                    Current = found;
                    return true;
                }
                _at = _at.Next(_top, _inactive);
                _next = 0;
            }
            return false;
        }
    }
}
