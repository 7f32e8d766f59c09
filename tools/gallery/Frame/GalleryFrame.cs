namespace Corvane.Gallery;

/// <summary>The list of pages on the left, with a search field. It remains when another page opens.</summary>
public sealed class GalleryFrame : UIComponent, IUpdate
{
    const string Prefix = "Gallery/";
    const float Width = 230;

    static GalleryFrame? s_current;

    readonly PageList _list = new();
    readonly TextField _search = new("Search", "search", 19);
    readonly ScrollView _scroll;
    Scene? _page;
    string _wanted = "";

    public GalleryFrame()
    {
        _search.Changed = _list.Filter;
        _search.Submitted = _ => Open(_list.FirstShown ?? _wanted).Forget();
        _list.Chosen = name => Open(name).Forget();
        _scroll = new() { Vertical = true, With = [new TouchArea()], Content = _list.Rect, Rect = { Grow = 1 } };
        With = [new Canvas { SortingOrder = 1000 }];
        Children =
        [
            new Panel
            {
                With = [new Image { Color = Palette.Butter }, new Column { Padding = 12, Gap = 12, Stretches = true }],
                Rect = { AnchorMin = default, AnchorMax = new(0, 1), Pivot = default, Size = new(Width, 0) },
                Children = [_search, _scroll],
            },
        ];
    }

    /// <summary>The width that the list covers on the left, in screen pixels. It is 0 if a test opens a page without the list.</summary>
    public static float Covered => s_current.Alive() == null ? 0 : Width * App.Window.Scale;

    /// <summary>Opens the page with this name, see <see cref="PageList.Find"/>.</summary>
    public async Task Open(string name)
    {
        var page = _list.Find(name);
        if (page == null || page == _wanted)
            return;
        _wanted = page;
        _list.Mark(page);
        ShowInList(page);
        // The old page remains visible until the new one has loaded.
        var scene = await LoadAsync(page);
        if (page != _wanted)
        {
            await scene.UnloadAsync();
            return;
        }
        var old = _page;
        _page = scene;
        old?.UnloadAsync().Forget();
        await Wait.EndOfFrame;
        Log.Info($"page {page}");
    }

    void IUpdate.Update()
    {
        int step = (App.Input.Pressed(Key.Down) ? 1 : 0) - (App.Input.Pressed(Key.Up) ? 1 : 0);
        if (step != 0)
            Open(_list.Beside(_wanted, step)).Forget();
    }

    protected override void OnCreate()
    {
        s_current = this;
        _list.Show(App.Assets.Templates.Where(name => name.StartsWith(Prefix, StringComparison.Ordinal)).Order(StringComparer.Ordinal));
    }

    /// <summary>Scrolls to a page in the list, but only if it is out of view. Otherwise the list would move under the pointer.</summary>
    void ShowInList(string page)
    {
        if (_list.Link(page) is not { } link)
            return;
        _scroll.Rect.LayoutNow();
        float height = link.ScreenAt(.5f, .5f).Y;
        if (height < _scroll.Rect.ScreenAt(0, 0).Y || height > _scroll.Rect.ScreenAt(0, 1).Y)
            _scroll.ScrollTo(link);
    }

    /// <summary>Loads a page. If it can't be created, returns a page that shows the error.</summary>
    static async Task<Scene> LoadAsync(string page)
    {
        try
        {
            return await App.Scenes.LoadAsync(page);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            var scene = App.Scenes.Create(page);
            scene.Add(new BrokenPage(exception));
            return scene;
        }
    }
}
