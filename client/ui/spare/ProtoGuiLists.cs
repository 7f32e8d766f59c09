namespace Corvane.Gui;

/// <summary>Extension methods that add lists to a <see cref="ProtoGui"/>. Call <c>SetData</c> on the result to show items.</summary>
/// <remarks>In all methods, <c>style</c> creates the object of the list, by default a row, and <c>elementStyle</c> the empty object of each element.</remarks>
public static class ProtoGuiLists
{
    /// <summary>Adds a list whose elements all have a component of type <typeparamref name="TElement"/>, which shows the items.</summary>
    /// <param name="setup">Adds parts to each new element. If the component is an <see cref="IProtoGuiElement"/>, it adds its own parts afterwards.</param>
    public static SimpleList List<TElement>(
        this ProtoGui gui, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null, Action<ProtoGui, TElement>? setup = null)
        where TElement : Component, new()
    {
        return gui.Element(style ?? gui.set.horizontal).Object.Add(new SimpleList { prefab = CreateElement });

        SceneObject CreateElement()
        {
            var element = (elementStyle ?? gui.set.listElement)();
            var component = element.Add(new TElement());
            var content = new ProtoGui(element.Rect, gui.set);
            setup?.Invoke(content, component);
            (component as IProtoGuiElement)?.Fill(content);
            return element;
        }
    }

    /// <summary>Adds a list of items of type <typeparamref name="TData"/>, whose elements are built by a function.</summary>
    /// <param name="elementFiller">Builds an element, and returns an action that shows an item in it.</param>
    public static ProtoGuiSimpleList List<TData>(
        this ProtoGui gui, Func<ProtoGui, Action<TData>> elementFiller, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null) =>
        gui.Element(style ?? gui.set.horizontal).Object.Add(new ProtoGuiSimpleList
        {
            style = gui.set,
            filler = elementFiller,
            prefab = elementStyle ?? gui.set.listElement
        });

    /// <summary>Adds a grid whose elements are built by a function.</summary>
    /// <param name="elementFiller">Builds an element, and returns an action that shows an item in it.</param>
    /// <param name="horizontal">Whether the grid is filled column by column and grows to the right. Otherwise it is filled row by row and grows down.</param>
    /// <param name="rows">The number of cells across the direction of growth: the rows of a horizontal grid, but the columns of another one.</param>
    public static ProtoGuiSimpleList GridList<TData>(
        this ProtoGui gui, Func<ProtoGui, Action<TData>> elementFiller, Vector2 elementSize, bool horizontal, int rows,
        Vector2 spacing = default, Func<SceneObject>? elementStyle = null)
    {
        var list = gui.List(elementFiller, gui.set.gridList, elementStyle);
        // A style without a grid arranges the elements in its own way.
        if (list.Object.Get<Grid>() is not { } grid)
            return list;
        grid.CellSize = elementSize;
        grid.Gap = spacing;
        grid.FillsColumnsFirst = horizontal;
        grid.Rows = horizontal ? rows : null;
        grid.Columns = horizontal ? null : rows;
        return list;
    }

    /// <summary>Adds a list of item stacks, each with a picture and a number below it.</summary>
    /// <param name="size">The width and height of the pictures, in UI units.</param>
    public static SimpleList ItemStackList(
        this ProtoGui gui, int size, bool background, ItemStackView.ViewMode mode, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null) =>
        gui.List<ItemStack>(element =>
        {
            if (background)
                element.PanelBackground();
            var view = new ItemStackView(size, below: true) { defaultMode = mode };
            element.Element(() => view);
            return view.SetData;
        }, style, elementStyle);
}
