namespace Engine;

/// <summary>Walks components without allocating. Don't change the tree inside the loop; take <see cref="ToArray"/> first.</summary>
public readonly struct ComponentQuery<T> where T : class
{
    readonly SceneObject? _first, _top;
    readonly bool _inactive;

    /// <summary>Over an object and all below it.</summary>
    internal ComponentQuery(SceneObject top, bool inactive)
    {
        _first = _top = top;
        _inactive = inactive;
    }

    /// <summary>Over all roots of a scene.</summary>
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

    /// <summary>Clears the list and fills it: no allocation once the list is large enough.</summary>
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
