namespace Kav.Features.Scanner;

/// <summary>What the event's board is told on the way in; the server's walls do not say how long the event runs.</summary>
public sealed record ScannerEventSceneConfig(DateTimeOffset EndsAt);
