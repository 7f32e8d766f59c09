namespace Corvane;

/// <summary>What the support service calls the languages.</summary>
public class LocaleMap;
