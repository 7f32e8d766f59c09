using Corvane.Gallery;

// gallery [PAGE]: opens all models, icons, widgets and sounds on browsable pages, the named one first.
return App.Run(new()
{
    Title = "Corvane gallery",
    DataFolder = "corvane-gallery",
    TemplateAssemblies = Content.Templates,
}, async () =>
{
    await Content.LoadAsync();
    var frame = App.Scenes.Persistent.Add(new GalleryFrame());
    await frame.Open(args.FirstOrDefault() ?? "");
});
