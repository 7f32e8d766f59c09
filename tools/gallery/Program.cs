// One page after another for people; tests open the same ones. The first argument names the page.
return App.Run(new()
{
    Title = "Gallery",
    DataFolder = "Corvane.Gallery",
    TemplateAssemblies = [typeof(Corvane.Gallery.WorldPage).Assembly],
}, () => App.Scenes.LoadAsync(args is [var page, ..] ? page : "Gallery/World"));
