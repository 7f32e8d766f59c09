using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All renderers that are running (<see cref="Component.IsRunning"/>) and in the world, not on a canvas. The list is in no particular order.</summary>
sealed class RendererList
{
    readonly List<Renderer> _renderers = [];

    public ReadOnlySpan<Renderer> All => CollectionsMarshal.AsSpan(_renderers);

    public void Add(Renderer renderer)
    {
        if (renderer.WorldIndex >= 0)
            return;
        renderer.WorldIndex = _renderers.Count;
        _renderers.Add(renderer);
    }

    public void Remove(Renderer renderer)
    {
        int index = renderer.WorldIndex;
        if (index < 0)
            return;
        var last = _renderers[^1];
        _renderers[index] = last;
        last.WorldIndex = index;
        _renderers.RemoveAt(_renderers.Count - 1);
        renderer.WorldIndex = -1;
    }
}
