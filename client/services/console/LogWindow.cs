namespace Corvane.Services;

/// <summary>A window with one page of the log, and buttons that turn the pages. It starts at the newest lines.</summary>
sealed class LogWindow
{
    const int PageSize = 100;

    /// <summary>The number of the page, starting with 1.</summary>
    int _page;

    string _text = "";
    ScrollTarget _scrollTarget;

    public LogWindow()
    {
        int lastPage = (GameDebug.LogCount + PageSize - 1) / PageSize;
        Load(lastPage);
        _scrollTarget = ScrollTarget.End;
    }

    /// <summary>The part of the page to which the window scrolls in the next frame.</summary>
    enum ScrollTarget { None, Start, End }

    /// <returns>False, because the window stays open until the player closes it.</returns>
    public bool Draw(DebugGui gui)
    {
        using (gui.Row())
        {
            if (gui.Button(GameDebug.GetErrorsLabel("Copy Logs"), DebugView.Dark))
                GameDebug.CopyLog();
            if (BugReports.Current is { } reports && gui.Button("Send to slack"))
                reports.Open();
            if (_page > 1 && gui.Button("Prev"))
                Load(_page - 1);
            // The last page is loaded again, because it may have new lines.
            if (gui.Button("Next"))
                Load(_page * PageSize < GameDebug.LogCount ? _page + 1 : _page);
        }
        using var scroll = gui.Scroll(0);
        if (_scrollTarget == ScrollTarget.Start)
            gui.ScrollHere();
        gui.Text(_text);
        if (_scrollTarget == ScrollTarget.End)
            gui.ScrollHere();
        _scrollTarget = ScrollTarget.None;
        return false;
    }

    void Load(int page)
    {
        _scrollTarget = page == _page ? ScrollTarget.None : ScrollTarget.Start;
        _page = page;
        _text = GameDebug.GetLog(page, PageSize);
    }
}
