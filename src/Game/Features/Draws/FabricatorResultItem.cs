using Engine.Animation;

namespace Kav.Features.Draws;

/// <summary>The place of one result on the result page. It gets a fresh card for every draw.</summary>
public sealed class FabricatorResultItem : Component
{
    /// <summary>The address of the card's template.</summary>
    public string mainObj = "";

    private FabricatorResultCard? newObj;

    /// <summary>Hides the slot, and replaces its card with a blank one.</summary>
    public FabricatorResultCard Reset()
    {
        if (newObj != null)
            newObj.Object.Destroy();

        Object.SetActive(false);
        return newObj = Template.Instantiate<FabricatorResultCard>(mainObj, Object);
    }

    /// <summary>Shows the slot, and plays "In" or "Out" from the start.</summary>
    public void Play(string state)
    {
        Object.SetActive(true);
        Object.Get<Animator>()!.Play(state, 0);
    }
}
