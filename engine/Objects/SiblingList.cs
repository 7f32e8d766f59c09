namespace Engine;

/// <summary>Adds, removes and moves objects in a list of siblings, and keeps the <see cref="SceneObject.Index"/> of each one up to date.</summary>
static class SiblingList
{
    public static void AddLast(this ItemList<SceneObject> siblings, SceneObject thing)
    {
        thing.Index = siblings.Count;
        siblings.Add(thing);
    }

    public static void TakeOut(this ItemList<SceneObject> siblings, SceneObject thing)
    {
        siblings.RemoveAt(thing.Index);
        Renumber(siblings, thing.Index);
        thing.Index = 0;
    }

    public static void Move(this ItemList<SceneObject> siblings, SceneObject thing, int index)
    {
        int before = thing.Index;
        siblings.RemoveAt(before);
        siblings.Insert(index, thing);
        Renumber(siblings, Math.Min(before, index));
    }

    /// <summary>Returns the first object from an index on, or null. Skips inactive objects unless <paramref name="inactive"/> is true.</summary>
    public static SceneObject? FirstFrom(this ItemList<SceneObject>? siblings, int index, bool inactive)
    {
        for (int i = index; i < siblings?.Count; i++)
            if (inactive || siblings[i].Active)
                return siblings[i];
        return null;
    }

    static void Renumber(ItemList<SceneObject> siblings, int from)
    {
        for (int i = from; i < siblings.Count; i++)
            siblings[i].Index = i;
    }
}
