namespace Engine;

/// <summary>The base of components that position the children of their object and compute how much space these need.</summary>
public abstract class LayoutGroup : UIComponent, IArranger
{
    public Edges Padding { get; set => Set(ref field, value); }

    /// <summary>Where the children are placed if there is space left: (0, 0) is the bottom left, (1, 1) the top right. By default the top left.</summary>
    public Vector2 Align { get; set => Set(ref field, value); } = new(0, 1);

    /// <summary>Whether the object is as wide as its content, instead of having the width that it is given.</summary>
    public bool FitsWidth { get; set => Set(ref field, value); }

    public bool FitsHeight { get; set => Set(ref field, value); }

    bool IArranger.Arranges(UIRect child) => !child.IgnoresLayout;

    NeededLength IArranger.Width() => ContentWidth().Widen(Padding.Width);

    NeededLength IArranger.Height(float width) => ContentHeight(width - Padding.Width).Widen(Padding.Height);

    void IArranger.Arrange(Vector2 size)
    {
        var local = Rect.Local;
        Arrange(new(local.X + Padding.Left, local.Y + Padding.Bottom, size.X - Padding.Width, size.Y - Padding.Height));
    }

    internal override void Enter()
    {
        Rect.Arranger = this;
        base.Enter();
    }

    internal override void Leave()
    {
        base.Leave();
        Rect.Arranger = null;
    }

    private protected abstract NeededLength ContentWidth();

    private protected abstract NeededLength ContentHeight(float width);

    /// <summary>Positions each child in the area inside the padding.</summary>
    private protected abstract void Arrange(RectF inside);

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (HasObject)
            Rect.Changed(Dirty.Layout);
    }

    /// <summary>The children that the group positions, in order. Leaves out inactive ones and those with <see cref="UIRect.IgnoresLayout"/>.</summary>
    private protected Members Placed => new(Object.ChildItems);

    private protected ref struct Members(ItemList<SceneObject>? children)
    {
        int _next;

        public UIRect Current { get; private set; } = null!;

        public readonly Members GetEnumerator() => this;

        public readonly int Count
        {
            get
            {
                int count = 0;
                foreach (var _ in this)
                    count++;
                return count;
            }
        }

        public bool MoveNext()
        {
            while (_next < children?.Count)
                if (children[_next++] is { Active: true, HasRect: true, Rect: { IgnoresLayout: false } rect })
                {
                    Current = rect;
                    return true;
                }
            return false;
        }
    }
}
