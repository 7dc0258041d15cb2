using Halyard.Engine.Logging;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// Starts the beans of a context in topological order. Beans that depend on each other through injected fields are started in order of registration:
/// they know each other, but seldom need each other at the start. A cycle of declared dependencies is an error. Whoever can't start is logged and
/// disabled, and the rest goes on.
/// </summary>
internal sealed class PostResolver
{
    private readonly Log log;
    private readonly List<IBean> wave = [];
    private readonly List<Waiter> waiters = [];
    private readonly MultiMap<Type, Waiter> suppliers = new();

    /// <summary>Who waits for beans of a type.</summary>
    private readonly MultiMap<Type, Waiter> clients = new();

    private readonly List<Waiter> path = [];

    /// <param name="beans">In order of registration.</param>
    /// <param name="log">Is told where a loop had to be cut.</param>
    public PostResolver(IReadOnlyList<IBean> beans, Log log)
    {
        this.log = log;
        var supplied = new HashSet<Type>();
        foreach (var bean in beans) supplied.UnionWith(BeanClass.Of(bean).BeanTypes);
        foreach (var bean in beans)
        {
            var known = BeanClass.Of(bean);
            bool waits = bean is IPostResolved && (known.Dependencies != null || known.Fields.Length > 0);
            if (!waits)
            {
                wave.Add(bean);
                continue;
            }
            var wanted = known.Dependencies ?? known.Fields.Where(field => !field.WantsAll).Select(field => field.BeanType);
            var waiter = new Waiter(bean, known, [.. wanted.Where(supplied.Contains).Except(known.BeanTypes)]);
            waiters.Add(waiter);
            foreach (var type in known.BeanTypes) suppliers.Add(type, waiter);
            foreach (var type in waiter.Waits) clients.Add(type, waiter);
        }
        // Within a wave, whoever says what it needs goes before those who only know somebody.
        waiters = [.. waiters.OrderBy(waiter => !waiter.IsDeclared)];
    }

    /// <param name="rest">Called after each bean.</param>
    public void Run(Action rest)
    {
        while (wave.Count > 0 || waiters.Count > 0)
        {
            foreach (var bean in wave)
            {
                Resolve(bean);
                rest();
            }
            foreach (var bean in wave) Release(bean);
            wave.Clear();
            foreach (var waiter in waiters)
                if (waiter.Waits.Count == 0) Start(waiter);
            if (wave.Count == 0 && waiters.Count > 0) CutLoop();
            waiters.RemoveAll(waiter => waiter.HasStarted);
        }
    }

    private void Resolve(IBean bean)
    {
        try
        {
            (bean as IPostResolved)?.PostResolved();
        }
        catch (Exception error)
        {
            log.Error($"{bean} failed to start.", error);
            ((Component)bean).IsEnabled = false;
        }
    }

    /// <summary>Removes a started bean from the others' dependencies.</summary>
    private void Release(IBean bean)
    {
        foreach (var type in BeanClass.Of(bean).BeanTypes)
            foreach (var waiter in clients.ValuesByKey(type)) waiter.Waits.Remove(type);
    }

    private void Start(Waiter waiter)
    {
        waiter.HasStarted = true;
        wave.Add(waiter.Bean);
    }

    private void CutLoop()
    {
        foreach (var waiter in waiters) waiter.Place = 0;
        path.Clear();
        var loop = FindLoop(waiters[0])!;
        var first = waiters.Find(waiter => !waiter.IsDeclared && loop.Contains(waiter));
        if (first != null)
        {
            log.Info($"{first} starts before {string.Join(", ", first.Waits.Select(type => type.Name))}, because they know each other.");
            Start(first);
            return;
        }
        log.Error($"Can not post resolve beans: [{string.Join(", ", loop)}].\nDependencies loop found.");
        foreach (var stuck in loop)
        {
            stuck.HasStarted = true;
            ((Component)stuck.Bean).IsEnabled = false;
            Release(stuck.Bean);
        }
    }

    /// <summary>
    /// Finds a strongly connected group of beans that depend on nobody outside it. Others may wait for such a cycle, and can still be started in
    /// order once it is cut.
    /// </summary>
    private List<Waiter>? FindLoop(Waiter waiter)
    {
        path.Add(waiter);
        int place = waiter.Place = waiter.FarthestBack = path.Count;
        foreach (var type in waiter.Waits)
        {
            foreach (var other in suppliers.ValuesByKey(type))
            {
                if (other.Place == 0 && FindLoop(other) is { } loop) return loop;
                waiter.FarthestBack = Math.Min(waiter.FarthestBack, other.FarthestBack);
            }
        }
        return waiter.FarthestBack == place ? path[(place - 1)..] : null;
    }

    /// <summary>A bean that can't start yet.</summary>
    private sealed class Waiter(IBean bean, BeanClass known, HashSet<Type> waits)
    {
        public IBean Bean { get; } = bean;
        public bool IsDeclared { get; } = known.Dependencies != null;

        /// <summary>Types on which it depends and which have not started.</summary>
        public HashSet<Type> Waits { get; } = waits;

        public bool HasStarted { get; set; }

        /// <summary>Index on the search path, from 1; 0 before it was visited.</summary>
        public int Place { get; set; }

        /// <summary>The lowest index on the path that its dependencies lead back to.</summary>
        public int FarthestBack { get; set; }

        public override string ToString() => Bean.ToString()!;
    }
}
