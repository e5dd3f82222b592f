namespace Lanelight.Engine.Tests;

public class EffectTests : EngineTest
{
    SceneObject Add(string name, params ReadOnlySpan<Component> components)
    {
        var item = new SceneObject(name, components);
        Root.AddChild(item);
        return item;
    }

    [Fact]
    public void A_burst_plays_until_its_last_particle_is_gone()
    {
        var system = new ParticleSystem { PlaysByItself = false, Burst = 5, Duration = 0.01f, Lifetime = 0.09f, StartDelay = 0.06f };
        Add("effect", system);
        Step(5);
        Assert.False(system.IsPlaying);

        system.Play();
        Step(3);
        Assert.Equal((true, false), (system.IsPlaying, system.IsAlive));
        Step(1);
        Assert.True(system.IsAlive);
        Step(6);
        Assert.Equal((false, false), (system.IsPlaying, system.IsAlive));
    }

    [Fact]
    public void Stopping_lets_them_fly_on_and_counts_for_the_systems_below()
    {
        var (outer, inner) = (new ParticleSystem { Loops = true }, new ParticleSystem { Loops = true, Rate = 120, Lifetime = 0.1f });
        Add("effect", outer).AddChild(new SceneObject("sparks", inner));
        Step(5);
        outer.Stop();
        Assert.Equal((false, true), (inner.IsPlaying, outer.IsAlive));
        outer.Clear();
        Assert.False(inner.IsAlive);
    }

    [Fact]
    public void A_trail_comes_by_the_way_and_stays_behind()
    {
        var system = new ParticleSystem { Loops = true, RateByWay = 0.1f, StaysBehind = true, Size = 0, Lifetime = 9 };
        var item = Add("trail", system);
        Step(10);
        Assert.False(system.IsAlive);
        for (var i = 0; i < 10; i++)
        {
            item.X += 10;
            Step();
        }
        Assert.InRange(system.Bounds.Left, -100, -80);
    }

    [Fact]
    public void Steady_steps_allocate_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            var item = Add($"item{i}",
                new Animator { Controller = new(new Clip("spin", 0.3f, loops: true).Rotate("", (0, 0), (0.3f, 360))) },
                new ParticleSystem { Loops = true, Rate = 100, Lifetime = 0.1f, SizeOverLife = [(0, 0), (1, 1)] },
                new BoxCollider { Size = new(50, 50) });
            item.ScaleTo(2, 0.2f).Repeat(LoopMode.PingPong);
        }
        Input.Press(1, Screen(0, 0));
        Input.Move(Input.Mouse, Screen(3, 3));
        Play();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static void Play()
        {
            for (var i = 0; i < 200; i++)
            {
                Input.Move(1, Screen(i % 100, 0));
                Step();
            }
        }
    }
}
