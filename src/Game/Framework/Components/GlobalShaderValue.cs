namespace Kav.Framework.Components;

/// <summary>How heroes and monsters flash and tremble when they are hit. As it comes, they flash white and stand still.</summary>
public sealed record GlobalShaderValue
{
    public float _DamagedShakeSpeed;
    public float _DamagedShakeOffset;
    public Vector3 _DamagedShakeDirection;
    public Color _DamagedTint = Color.White;
    public float _MonsterDamagedShakeSpeed;
    public float _MonsterDamagedShakeOffset;
    public Vector3 _MonsterDamagedShakeDirection;
    public Color _MonsterDamagedTint = Color.White;

    /// <summary>The values that were published last.</summary>
    public static GlobalShaderValue InForce => GameLoop.Current.Service<GlobalShaderValue>();

    /// <summary>Publishes the values as they are now.</summary>
    public void SetValue() => GameLoop.Current.Provide(this with { });

    /// <summary>The colour of a full flash, and how far the figure is drawn from its place at that time.</summary>
    public (Color Tint, Vector3 Shake) HitReaction(bool ofHero, float seconds) => ofHero
        ? (_DamagedTint, _DamagedShakeDirection * _DamagedShakeOffset * MathF.Sin(seconds * _DamagedShakeSpeed))
        : (_MonsterDamagedTint,
            _MonsterDamagedShakeDirection * _MonsterDamagedShakeOffset * MathF.Sin(seconds * _MonsterDamagedShakeSpeed));
}

/// <summary>Puts its values in force while it is the setter that was enabled last.</summary>
public sealed class GlobalShaderSetter : MonoBase
{
    public GlobalShaderValue? m_ShaderValue;
    public bool m_UseOverrideValue;

    /// <summary>A copy of its own to play with. With <see cref="m_UseOverrideValue"/> it lasts until another setter takes over.</summary>
    public GlobalShaderValue? m_OverrideValue;

    private bool m_ActiveSetter;

    public GlobalShaderValue? ActiveValue => m_OverrideValue ?? m_ShaderValue;

    private static List<GlobalShaderSetter> globalShaderList => GameLoop.Current.Service<List<GlobalShaderSetter>>();

    protected override void OnCreated() =>
        m_OverrideValue = m_OverrideValue is null || m_ShaderValue is null ? null : m_ShaderValue with { };

    protected override void OnEnabled()
    {
        if (ActiveValue is null)
        {
            Enabled = false;
            return;
        }

        globalShaderList.LastOrDefault()?.Deactivate();
        globalShaderList.Add(this);
        Activate();
    }

    protected override void OnDisabled()
    {
        Deactivate();
        globalShaderList.Remove(this);
        globalShaderList.LastOrDefault()?.Activate();
    }

    private void Activate()
    {
        if (!m_ActiveSetter)
            ActiveValue?.SetValue();

        m_ActiveSetter = true;
    }

    private void Deactivate()
    {
        if (m_ActiveSetter && m_UseOverrideValue)
            m_OverrideValue = null;

        m_ActiveSetter = false;
    }
}
