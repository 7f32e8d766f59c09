// One app runs per process, so tests that wait for each other's would only block the runner's threads.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
