namespace Kav.Ui.Framework;

/// <summary>Where screens find the models: four that last the whole run, and those that a scene adds for its own time.</summary>
public sealed partial class CModelManager : CSingleton<CModelManager>
{
    private readonly Dictionary<Type, Model> m_Models = [];

    public CModelManager()
    {
        Add(new CPopupModel());
        Add(new CBelowHudPanelModel());
        Add(new CSceneModel());
        Add(new CRewardModel());
    }

    /// <summary>Registers it under exactly that type. If one is there already, that one stays and is answered.</summary>
    public TModel Add<TModel>(TModel model)
        where TModel : Model
    {
        ArgumentNullException.ThrowIfNull(model);
        m_Models.TryAdd(typeof(TModel), model);
        return Get<TModel>();
    }

    /// <summary>Finds a model. Null for a scene's outside its scene; where that can be, ask <see cref="IsExist"/> first.</summary>
    public TModel Get<TModel>()
        where TModel : Model => (TModel)m_Models.GetValueOrDefault(typeof(TModel))!;

    public void Remove<TModel>()
        where TModel : Model
    {
        if (m_Models.Remove(typeof(TModel), out var model))
            model.Dispose();
    }
}
