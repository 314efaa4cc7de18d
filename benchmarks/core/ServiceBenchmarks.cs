/*
 * Times finding a service from the Level context when it is registered one context higher, in
 * Permanent, by its class and by its interface.
 */
using BenchmarkDotNet.Attributes;

namespace Quarn.Benchmarks.Core;

public class ServiceBenchmarks
{
    private readonly Context level;

    public ServiceBenchmarks()
    {
        var permanent = new Context("Permanent", new Context("Eternal", null));
        // Level gets no registration here, so both lookups have to reach its parent.
        permanent.shared.AddAlias<Service, IService>();
        level = new Context("Level", permanent);
    }

    [Benchmark(Description = "find a service of Permanent from Level")]
    public Service FindByClass() => level.GetSharedObject<Service>();

    [Benchmark(Description = "the same by its interface")]
    public IService FindByInterface() => level.GetSharedObject<IService>();

    public interface IService : IContextInstance;

    public sealed class Service : SharedObject, IService;
}
