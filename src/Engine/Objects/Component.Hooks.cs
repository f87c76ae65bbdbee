using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Objects;

public abstract partial class Component
{
    private static readonly ConcurrentDictionary<Type, Hook[]> OverriddenByType = new();

    private Hook[] _recurring = [];
    private SlotArray _slots;
    private bool _running;
    private bool _started;

    internal ref int SlotIn(Hook hook) => ref _slots[(int)hook];

    internal void AttachTo(SceneObject carrier)
    {
        Object = carrier;
        _recurring = OverriddenByType.GetOrAdd(GetType(), FindRecurringHooks);
    }

    internal void Create()
    {
        if (IsCreated || !IsAlive || !Object.ActiveInHierarchy)
            return;

        IsCreated = true;
        Call(Hook.Created);
    }

    /// <summary>Fires enabled or disabled if the flags now say something else than the hooks last did.</summary>
    internal void SyncRunning()
    {
        var run = IsCreated && IsActiveAndEnabled;

        if (run == _running)
            return;

        _running = run;

        if (run)
            Object.Loop.Hooks.Add(this, _recurring, awaitsStart: !_started);
        else
            Object.Loop.Hooks.Remove(this, _recurring);

        Call(run ? Hook.Enabled : Hook.Disabled);
    }

    internal void Start()
    {
        if (_started || !IsActiveAndEnabled)
            return;

        _started = true;
        Call(Hook.Started);
    }

    internal void MarkDestroyed() => IsAlive = false;

    internal override void Release()
    {
        SyncRunning();

        if (IsCreated)
            Call(Hook.Destroyed);

        base.Release();
    }

    internal void Call(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.FixedStep: OnFixedStep(); break;
                case Hook.Step: OnStep(); break;
                case Hook.LateStep: OnLateStep(); break;
                case Hook.Update: OnUpdate(); break;
                case Hook.LateUpdate: OnLateUpdate(); break;
                case Hook.Created: OnCreated(); break;
                case Hook.Enabled: OnEnabled(); break;
                case Hook.Started: OnStarted(); break;
                case Hook.Disabled: OnDisabled(); break;
                case Hook.Destroyed: OnDestroyed(); break;
                case Hook.ParentChanged: OnParentChanged(); break;
                case Hook.ChildrenChanged: OnChildrenChanged(); break;
                case Hook.ApplicationPaused: OnApplicationPause(true); break;
                case Hook.ApplicationResumed: OnApplicationPause(false); break;
                case Hook.ApplicationQuit: OnApplicationQuit(); break;
            }
        }
        catch (Exception fault)
        {
            Log.Fault(fault, this);
        }
    }

    // Only components that override a recurring hook stand in its list, so thousands of idle ones cost nothing.
    private static Hook[] FindRecurringHooks(Type type) =>
    [
        .. Enumerable.Range(0, HookLists.Count).Select(index => (Hook)index).Where(hook =>
            type.GetMethod($"On{hook}", BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.DeclaringType
                != typeof(Component)),
    ];

    [InlineArray(HookLists.Count)]
    private struct SlotArray
    {
        private int _first;
    }
}

/// <summary>The calls that a component can get. The recurring ones come first: they number the lists.</summary>
internal enum Hook
{
    FixedStep,
    Step,
    LateStep,
    Update,
    LateUpdate,
    Created,
    Enabled,
    Started,
    Disabled,
    Destroyed,
    ParentChanged,
    ChildrenChanged,
    ApplicationPaused,
    ApplicationResumed,
    ApplicationQuit,
}
