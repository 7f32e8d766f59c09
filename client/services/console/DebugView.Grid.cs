namespace Corvane.Services;

// Windows that show many items in a grid.
public sealed partial class DebugView
{
    /// <summary>Opens a window that shows items by category.</summary>
    /// <param name="onDrawItem">Draws the controls of an item, below its picture and text. The string is the name of the open category.</param>
    public static void ShowGridWindow<TContext, TItem>(TContext context, Action<DebugGui, string, TItem, TContext> onDrawItem)
        where TContext : WindowContextWithCategory<TItem> where TItem : notnull
    {
        int category = 0;
        // The heights of the rows in the open category, as DebugGui.Rows has measured them.
        var heights = new List<float>();
        DrawWindow(Draw, size: new(.8f));

        bool Draw(DebugGui gui)
        {
            int previous = category;
            var categories = context.Categories;
            if (categories.Count > 1)
                gui.Choice("", ref category, categories, columns: 7);
            category = Math.Min(category, categories.Count - 1);
            if (category != previous)
                heights.Clear();
            if (category >= 0)
                DrawItems(gui, categories[category]);
            return false;
        }

        void DrawItems(DebugGui gui, string name)
        {
            using var scroll = gui.Scroll(0);
            var rows = context.GetItems(name).Chunk(context.ColCount).ToArray();
            gui.Rows(rows.Length, heights, row =>
            {
                using var cells = gui.Row();
                foreach (var item in rows[row])
                    DrawItem(gui, name, item);
            });
        }

        void DrawItem(DebugGui gui, string name, TItem item)
        {
            using var cell = gui.Group();
            using var width = gui.Width(context.ItemSize.X);
            var (picture, text) = context.GetContent(item);
            if (picture != null)
                gui.Picture(picture, new(context.ItemSize.X * .6f));
            foreach (string line in text.Split('\n'))
                gui.Cell(line, context.ItemSize.X);
            onDrawItem(gui, name, item, context);
        }
    }
}
