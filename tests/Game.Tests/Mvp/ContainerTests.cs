using Engine.Tests;
using Ondrel;

namespace Game.Tests.Mvp;

public sealed class ContainerTests : EngineTest
{
    private readonly DefaultContainer _container = new();

    private interface ILamp;

    [Fact]
    public void A_service_is_found_by_exactly_its_key_and_lives_as_it_was_registered()
    {
        _container.Register<ILamp, Lamp>();
        _container.RegisterInstance<ILamp, Lamp>("shared");

        Assert.NotSame(_container.Resolve<ILamp>(), _container.Resolve<ILamp>());
        Assert.Same(_container.Resolve<ILamp>("shared"), _container.Resolve<ILamp>("shared"));
        Assert.Null(_container.Resolve<ILamp>(7));
        Assert.Contains("shared", Assert.Throws<ArgumentException>(() => _container.Register<ILamp, Lamp>("shared")).Message);
    }

    [Fact]
    public void What_a_parent_makes_is_filled_from_the_container_that_was_asked()
    {
        var (near, given) = (new Lamp(), new Lamp());
        _container.Register<Street>().WithParams(0, given);
        _container.RegisterInstance<ILamp, Lamp>();
        var sub = _container.CreateSubContainer();
        sub.Initialize();
        sub.RegisterInstance<ILamp>(near);

        var street = sub.Resolve<Street>()!;

        Assert.Equal((sub, near), (street.Container, street.Own));
        Assert.Equal((given, given, 12), street.Given);
        Assert.Null(street.Open);
    }

    [Fact]
    public void Initialising_disposes_the_shared_instances_that_were_not_spared()
    {
        var (owned, spared) = (new Lamp(), new Lamp());
        _container.RegisterInstance(owned);
        _container.RegisterInstance(spared, true).DoNotDispose();

        _container.Initialize();

        Assert.Equal((true, false), (owned.IsDisposed, spared.IsDisposed));
        Assert.Null(_container.Resolve<Lamp>());
        Assert.Same(_container, _container.Resolve<IContainer>());
    }

    [Fact]
    public void A_weakly_held_service_is_made_anew_once_nobody_holds_it()
    {
        _container.RegisterReference<Lamp>();
        var first = IdOfSharedLamp();

        GC.Collect();

        Assert.NotEqual(first, IdOfSharedLamp());
    }

    [Fact]
    public void An_endless_circle_and_a_missing_service_are_named()
    {
        _container.Register<Hen>();
        _container.Register<Egg>();
        Assert.Contains("Hen -> Egg -> Hen", Assert.Throws<InvalidOperationException>(() => _container.Resolve<Hen>()).Message);

        _container.Unregister<Egg>();
        Assert.Null(_container.Resolve<Hen>()!.Egg);
        Assert.Contains("Hen._egg needs a Egg", TakeError());

        DependencyInjector.Inject(_container, new Nest());
        Assert.Contains("Nest.Hold needs a Egg", TakeError());

        _container.RegisterInstance<Egg>();
        var egg = _container.Resolve<Egg>()!;
        Assert.Same(egg, egg.Hen.Egg);
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private Guid IdOfSharedLamp()
    {
        var lamp = _container.Resolve<Lamp>()!;
        Assert.Same(lamp, _container.Resolve<Lamp>());
        return lamp.Guid;
    }

    private sealed class Lamp : Ondrel.Model, ILamp;

    private sealed class Street : ContentModel
    {
        [Inject] public readonly ILamp? Open = null;
        [Inject] internal readonly ILamp? Own = null;

        public (ILamp, ILamp, int) Given { get; private set; }

        [Inject]
        public void Light(ILamp first, ILamp second, int count = 12) => Given = (first, second, count);
    }

    private sealed class Hen
    {
        [Inject] private readonly Egg _egg = null!;

        public Egg Egg => _egg;
    }

    private sealed class Nest
    {
        public Egg? Egg { get; private set; }

        [Inject]
        public void Hold(Egg egg) => Egg = egg;
    }

    private sealed class Egg
    {
        [Inject] internal readonly Hen Hen = null!;
    }
}
