/*
 * Adds a step to the launch's preparation that sets SkipsUnasked, and keeps the steps already
 * there.
 */
using Kav.Features.Tutorial;

namespace Kav.DevTools;

internal sealed record SkipTutorialOption() : StartOption("skip-tutorial", null, "Takes a new player straight to the lobby.")
{
    public override void Apply(Launch launch, string value) => launch.Prepare += () => EntryTutorialManager.Instance.SkipsUnasked = true;
}
