using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(Morvellan.Tests.NameOrder))]
[assembly: TestCaseOrderer(typeof(Morvellan.Tests.NameOrder))]

namespace Morvellan.Tests;

/// <summary>
/// Runs the tests in the order of their names, wherever the repository lies. Xunit's own order
/// depends on the path of the build.
/// </summary>
public sealed class NameOrder : ITestCollectionOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> collections)
        where T : ITestCollection =>
        [.. collections.OrderBy(it => it.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> cases)
        where T : notnull, ITestCase =>
        [.. cases.OrderBy(it => it.TestCaseDisplayName, StringComparer.Ordinal)];
}
